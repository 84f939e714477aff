/*
 * Hashes the bytes through OpenSSL's EVP interface and writes each digest byte as two digits, the
 * high half first: 0x0A becomes "0a".
 */
#include "core/cipher/md5.h"

#include <openssl/evp.h>

#include "base/error.h"

std::string Md5Text(std::string_view bytes) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (!EVP_Digest(bytes.data(), bytes.size(), digest, &size, EVP_md5(), nullptr)) {
    throw GameError("this system's library refuses MD5");
  }
  std::string text;
  for (unsigned i = 0; i < size; ++i) {
    text += "0123456789abcdef"[digest[i] >> 4];
    text += "0123456789abcdef"[digest[i] & 15];
  }
  return text;
}
