// The configuration files that the community server hands out, by their number. Whoever has the latest one already gets
// nothing.
//
//     server.community.files.content[700] = "<Events/>";
#pragma once

#include <map>

#include "localserver/Commands.h"

namespace localserver {

class FileAnswers {
public:
    explicit FileAnswers(Commands& commands);

    std::map<std::uint16_t, std::string> content;
    bool isPacked = true;  // as they travel

private:
    SorvGame::Bytes answer(SorvGame::BytesView question) const;
};

}  // namespace localserver
