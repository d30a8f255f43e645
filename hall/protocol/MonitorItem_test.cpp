#include "hall/protocol/MonitorItem.h"

#include <gtest/gtest.h>

namespace SorvGame {
namespace {

TEST(MonitorItem, ATextReplacesTheOneBeforeAndIsCut) {
    MonitorItem item;
    item.FormatMessage("StuffID=%d,", 7);
    item.FormatMessage("%sStuffID=%d,", item.m_strDetail.c_str(), 8);
    EXPECT_EQ(item.m_strDetail, "StuffID=7,StuffID=8,");
    item.FormatMessage("%s", std::string(1024, 'x').c_str());
    EXPECT_EQ(item.m_strDetail, std::string(1023, 'x'));
}

}  // namespace
}  // namespace SorvGame
