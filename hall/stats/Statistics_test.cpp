/*
 * Follows one CStatistics through a busy second, a second in which data only came in, and one
 * after Reset. The expected texts are UTF-8, so utf8 sends each result through two files and the
 * iconv program, which the system must have.
 */
#include "hall/stats/Statistics.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>
#include <sstream>

#include "hall/platform/files/TestFile.h"

namespace {

using namespace std::chrono_literals;

// A GBK text as the system's converter reads it.
std::string utf8(const std::string& gbk) {
    const std::string in = TestFile("gbk"), out = TestFile("utf8");
    // The stream is a temporary and closes at the end of this statement, so iconv finds the whole
    // text in the file.
    std::ofstream(in, std::ios::binary) << gbk;
    EXPECT_EQ(std::system(("iconv -f GBK -t UTF-8 '" + in + "' > '" + out + "'").c_str()), 0);
    std::ostringstream text;
    text << std::ifstream(out, std::ios::binary).rdbuf();
    return text.str();
}

TEST(Statistics, tellsBusySecondsAndTheirSum) {
    CStatistics statistics;
    statistics.OnRecv(100);
    statistics.OnRecv(300);
    statistics.OnSend(50);
    EXPECT_EQ(statistics.Update(999ms, 3), "");
    // Together 1998 ms have passed: one second closes and 998 ms remain.
    EXPECT_EQ(utf8(statistics.Update(999ms, 3)),
              "连接3:第0秒：收到 2 个包,收到数据 400 ,发送 1 个包,发送数据 50\n");

    statistics.OnRecv(1000);
    // 998 ms and 2 ms close the second one. It gives no line, yet its 1000 bytes count in the sum
    // below.
    EXPECT_EQ(statistics.Update(2ms, 3), "") << "nothing was sent";
    const std::string sum =
        "\n收到的数据总和：1400,发出的数据总和：50"
        "\n收到的包数目：3,发出的包数目：1"
        "\n每秒收到的最大数据和：1000,每秒发出的最大数据和：50"
        "\n每秒收到的最大包数：2,每秒发出的最大包数:1"
        "\n最大的收包数据：1000,最大的发包数据:50\n";
    EXPECT_EQ(utf8(statistics.OutInfo()), sum);

    statistics.Reset();
    statistics.OnRecv(1);
    statistics.OnSend(2);
    // Numbers 0 and 1 were used before Reset, so this second is 2.
    EXPECT_EQ(utf8(statistics.Update(2500ms, 3)),
              "连接3:第2秒：收到 1 个包,收到数据 1 ,发送 1 个包,发送数据 2\n");
}

}  // namespace
