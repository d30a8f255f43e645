// JSON as the local servers send and keep it.
#pragma once

#include <json/value.h>

#include <string>

namespace localserver {

std::string textOf(const Json::Value& value);  // in one line, and in the letters themselves

}  // namespace localserver
