/*
 * Keeps one settings object for the whole process, made on first use.
 */
#include "hall/logger/LoggerSettings.h"

namespace ZKGLoggerSystem {

LoggerSettings& GetLoggerSettings() {
    static LoggerSettings settings;
    return settings;
}

}  // namespace ZKGLoggerSystem
