// Texts that are kept on the device but must not be readable there, such as a password.
#pragma once

#include <optional>
#include <string>

// Enciphered with the key of the platform's protected store. None without such a key: then nothing may be kept.
std::optional<std::string> ProtectText(const std::string& text);
// None when it was changed, or protected with another key.
std::optional<std::string> RevealText(const std::string& protectedText);
