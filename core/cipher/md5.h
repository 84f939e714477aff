#pragma once

#include <string>
#include <string_view>

// The MD5 digest of the bytes as 32 lower-case hexadecimal digits. Use it to name and compare files; it is no
// protection against forged ones.
std::string Md5Text(std::string_view bytes);
