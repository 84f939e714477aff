// Everything that reads files or texts from outside, on random bytes. The first byte chooses the reader.
#include "base/file.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/cipher/fast_xxtea.h"
#include "core/json/json_text.h"
#include "core/settings/settings.h"
#include "core/strings/string_utility.h"
#include "core/strings/vq_string_util.h"
#include "core/vfs/zip_file.h"

namespace {
// Traps instead of using assert, so the check also works in builds that turn asserts off, and the
// fuzzer sees a crash.
void Expect(bool holds) {
  if (!holds) __builtin_trap();
}

void Json(const std::string& text) {
  JsonValue value;
  std::string error;
  if (!ReadJson(text, value, error)) return Expect(!error.empty());
  // The input may hold blanks or other spellings, so the written form is compared with itself:
  // reading and writing it again must change nothing.
  std::string written = WriteJson(value);
  Expect(ReadJson(written, value, error));
  Expect(WriteJson(value) == written);
}

void Index(const std::string& text) {
  std::string error;
  List<AssetMd5FileInfo> list;
  Expect(AssetBundleUtil::ParseAssetMd5List("", text, list, error) || !error.empty());
  AssetBundleUtil::ParseRootMeta(text);
  AssetBundleUtil::ReadTextStringList(text);
}

void Zip(const std::string& bytes) {
  XMiniZipFile archive("", bytes);
  for (int32_t i = 0; auto entry = archive.GetFileEntryByIdx(i); ++i) {
    // An entry that reads as empty must have left an error code. Read has to run before lastError
    // is asked.
    Expect(!entry->Read().empty() || entry->lastError() != 0);
  }
}

// The results are not looked at: these calls only have to come back without a crash.
void Texts(const std::string& bytes) {
  VqStringUtil::DexxV2(bytes);
  std::string text = StringUtility::UTF8BytesToString(bytes);
  VqStringUtil::HideMidFourPhoneNum(text);
  VqStringUtil::RemoveSurrogate(text);
  CommHelper::FormatResourcePath(text);
  IsPlainRelative(text);
}

void Cipher(const std::string& bytes) {
  const uint32_t key[] = {1, 2, 3, 4};
  std::string data = bytes;
  // Start and length may fall outside the data on purpose: two bytes give the length -1. The
  // cipher must then refuse and leave the data as it was.
  int32_t start = data.empty() ? 0 : data[0];
  int32_t length = static_cast<int32_t>(data.size()) - 3;
  if (FastXXTEA::DoxxV2(BytesOf(data), start, length, key)) FastXXTEA::DexxV2(BytesOf(data), start, length, key);
  Expect(data == bytes);
}

void KeysAndAddresses(const std::string& text) {
  try {
    // Broken settings may end in a GameError; any other exception gets out and counts as a
    // finding.
    Settings::Read(text);
  } catch (const GameError&) {
  }
  // Puts a usable text key in place for later inputs, whatever the random settings did.
  Settings::Read("text_cipher_key = 0123456789abcdef");
}
}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  constexpr void (*kReaders[])(const std::string&) = {Json, Index, Zip, Texts, Cipher, KeysAndAddresses};
  if (size == 0) return 0;
  if (!Settings::Has("text_cipher_key")) KeysAndAddresses("");
  // With six readers the byte 7 picks Index. Another reader changes the remainder, so saved inputs
  // may then reach a different one.
  kReaders[data[0] % std::size(kReaders)](std::string(data + 1, data + size));
  return 0;
}
