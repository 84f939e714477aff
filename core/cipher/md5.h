#pragma once

#include <string>
#include <string_view>

// The MD5 digest of the bytes as 32 lower-case hexadecimal digits. It names and compares files; it protects
// nothing.
std::string Md5Text(std::string_view bytes);
