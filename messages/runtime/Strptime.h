// Reads a date as the POSIX function of this name does, but with English names whatever the locale, and with
// numbers of any length and range: strptime(header, "%a, %e %b %Y %H:%M:%S", parts) reads the Date of an HTTP
// response. Gives what follows the date, or null when the text doesn't match. Parts that the format doesn't
// name stay as they are. A week's number (%U, %V, %W) gives the day of the year, where year and weekday stand in
// front of it.
#pragma once
#include <ctime>

namespace gemlo_pdx {

const char* strptime(const char* text, const char* format, std::tm& parts);

}  // namespace gemlo_pdx
