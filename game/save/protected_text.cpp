/*
 * Turns a text into hex digits that only the same key can turn back, and notices changes to them.
 * ProtectText draws a nonce, enciphers and puts nonce and tag before the result; RevealText takes
 * these apart and returns the text only if the tag fits. Both get their cipher from Start, which
 * yields none without a usable key.
 */
#include "game/save/protected_text.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

#include "core/service/key_store.h"
#include "core/strings/vq_string_util.h"

namespace {
constexpr size_t kNonceBytes = 12;
constexpr size_t kTagBytes = 16;

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

uint8_t* Bytes(std::string& text) { return reinterpret_cast<uint8_t*>(text.data()); }

// AES-256-GCM, ready for one text. None without a key.
Cipher Start(std::string& nonce, bool encipher) {
  // OpenSSL takes the key without its length, so the size must be checked before it reads from it.
  std::string key = VqKeyStore::ApplicationKey();
  Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  bool ready = key.size() == IKeyStore::kKeyBytes && EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr,
                                                                       Bytes(key), Bytes(nonce), encipher) == 1;
  return ready ? std::move(cipher) : Cipher(nullptr, EVP_CIPHER_CTX_free);
}

// GCM adds no padding, so the result is as long as the text.
std::string Run(EVP_CIPHER_CTX* cipher, std::string text) {
  std::string result(text.size(), '\0');
  int length = 0;
  EVP_CipherUpdate(cipher, Bytes(result), &length, Bytes(text), static_cast<int>(text.size()));
  return result;
}
}  // namespace

// What is kept: nonce, tag, text.
std::optional<std::string> ProtectText(const std::string& text) {
  std::string nonce(kNonceBytes, '\0'), tag(kTagBytes, '\0');
  // A nonce must not come twice under one key, so each text draws its own.
  if (RAND_bytes(Bytes(nonce), kNonceBytes) != 1) return std::nullopt;
  Cipher cipher = Start(nonce, true);
  if (!cipher) return std::nullopt;
  std::string hidden = Run(cipher.get(), text);
  int none = 0;
  // The tag exists only after this call.
  EVP_CipherFinal_ex(cipher.get(), nullptr, &none);
  EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, kTagBytes, tag.data());
  return VqStringUtil::ToHexString(nonce + tag + hidden);
}

std::optional<std::string> RevealText(const std::string& protectedText) {
  std::optional<std::string> kept = VqStringUtil::HexStringToBytes(protectedText);
  // The first 28 bytes are nonce and tag, so exactly 28 mean an empty text.
  if (!kept || kept->size() < kNonceBytes + kTagBytes) return std::nullopt;
  std::string nonce = kept->substr(0, kNonceBytes), tag = kept->substr(kNonceBytes, kTagBytes);
  Cipher cipher = Start(nonce, false);
  if (!cipher) return std::nullopt;
  std::string text = Run(cipher.get(), kept->substr(kNonceBytes + kTagBytes));
  EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, kTagBytes, tag.data());
  int none = 0;
  // Until this check the text is unproven, and the tag must be set before it.
  if (EVP_CipherFinal_ex(cipher.get(), nullptr, &none) != 1) return std::nullopt;
  return text;
}
