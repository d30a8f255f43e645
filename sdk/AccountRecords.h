// Who is logged in, and how the app was opened from a messaging service. Record.h tells how they are written.
#pragma once

#include "sdk/Record.h"

namespace OBase {

// How the account service counts the ways to log in. Other parts of the client count differently: never cast.
enum class OrvoPlatform : std::int32_t {
    None = 0,
    Lurvi = 1,
    Zank = 2,
    Guest = 5,
    Stored = 6,             // the account of the last login
    LurviWithoutApp = 257,  // by its web page
};

struct _tagOrvoToken {
    enum Type : std::int32_t { Access = 1, Pay = 3 };
    std::int32_t type = 0;
    OString value;
    std::int64_t expires = 0;
    void pass(auto& fields) { fields(type, value, expires); }
};

struct _tagOrvoAccountInfo {
    OrvoPlatform platform = OrvoPlatform::None;
    std::int32_t flag = 0;
    OString openid;
    OString text4;
    std::int64_t uin = 0;
    OArray<_tagOrvoToken> tokens;
    OString pf;  // the channel
    OString pfKey;
    OString text9, text10, text11;

    void pass(auto& fields) {
        fields(platform, flag, openid, text4, uin, tokens, pf, pfKey, text9, text10, text11);
    }
};

OString replace(const OString& text, std::string_view from, std::string_view to);
OString replaceOrvoString(OString& text);  // "%", "&" and "=" as "%25", "%26" and "%3d", in place as well

}  // namespace OBase

namespace NOrvo {

struct _tagOrvoKVPair {
    OBase::OString key, value;
    void pass(auto& fields) { fields(key, value); }
    void ToString(OBase::OString& out) const;
};

struct _tagWakeupInfo {
    std::int32_t State = 0;
    OBase::OrvoPlatform Platform = OBase::OrvoPlatform::None;
    OBase::OString MediaTagName, OpenId, Lang, Country;
    OBase::OString MessageExt;  // tells a start from the game centre
    OBase::OArray<_tagOrvoKVPair> ExtInfo;

    void pass(auto& fields) {
        fields(State, Platform, MediaTagName, OpenId, Lang, Country, MessageExt, ExtInfo);
    }
    void ToString(OBase::OString& out) const;  // for the log: "Platform=1&State=0&..."
};

struct _tagPlsdkAccountInitInfo {
    std::int32_t first = -1, second = -1;
    void pass(auto& fields) { fields(first, second); }
};

}  // namespace NOrvo
