// Texts with numbered places for values, as translators write them.
//
//     FillPlaceholders("Win $@1d$ of $@2d$", {3, 5})       // "Win 3 of 5"
//     FillPlaceholders("$@2s-10$|$@1d03$", {7, "ab"})      // "ab        |007"
//
// A placeholder is "$@", the number of the value from 1 on, a letter, how to print it, and "$". The letters
// are those of printf: c d u f l s in either case, l for a double with six decimals whatever follows. How to
// print is a width and precision of at most three digits each behind any of "-+ 0#". The value's own type
// decides what is read and printed; the letter only says in which form.
//
// Whatever is no such placeholder stays in the text, as does a number beyond the values or beyond the first
// one that the text leaves out. One that ends in "#$" is dropped. Values are put in as they are, never looked
// at for placeholders of their own. Widths count bytes, and a precision cuts between GBK characters.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

namespace ZKGPlatform {

using PlaceholderValue = std::variant<int, unsigned, double, std::string_view>;

std::string FillPlaceholders(std::string_view text, std::initializer_list<PlaceholderValue> values);

}  // namespace ZKGPlatform
