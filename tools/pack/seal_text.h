// Texts that only clients of this deployment can read, such as the addresses of its web services.
#pragma once

#include <string>

// The file's text, enciphered with the setting text_cipher_key. {packet_key} in it becomes that setting.
std::string SealText(const std::string& path);
