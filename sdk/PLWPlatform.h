// The older way to write to friends, which the newer one answers (IOrvoSnsService.h), and the reports on how the client is used.
#pragma once

#include <string>
#include <string_view>
#include <vector>

struct KVPair {
    std::string key, value;
};

class PLWPlatform {
public:
    static PLWPlatform& GetInstance();

    void PLWReportEvent(std::string_view name, const std::vector<KVPair>& pairs, bool realTime);
    void PLWSendToZankGameFriend(int action, std::string_view openid, std::string_view title,
                                 std::string_view summary, std::string_view target,
                                 std::string_view imageAddress, std::string_view preview,
                                 std::string_view gameTag);
    void PLWSendToZank(int scene, std::string_view title, std::string_view summary, std::string_view target,
                       std::string_view imageAddress);
    void PLWSendToLurvi(std::string_view title, std::string_view description, std::string_view mediaTag,
                        std::string_view image, std::string_view messageExt, std::string_view openid);
};
