#include "localserver/Json.h"

#include <json/writer.h>

namespace localserver {

std::string textOf(const Json::Value& value) {
    Json::StreamWriterBuilder format;
    format["indentation"] = "";
    format["emitUTF8"] = true;
    return Json::writeString(format, value);
}

}  // namespace localserver
