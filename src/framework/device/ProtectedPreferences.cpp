/*
 * Encrypts secrets before they go to the preferences and decrypts them on the way back. A stored
 * value is the mark followed by Base64 of nonce, tag and encrypted text, in that order, and both
 * directions must agree on it. Writing may create the key file, reading only uses what is there. A
 * value without the mark counts as plain text and is encrypted when it is first read.
 */
#include "ProtectedPreferences.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

#include "engine/World.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "framework/values/Digest.h"
#include "framework/values/Errors.h"

namespace framework {

namespace {

constexpr std::string_view mark = "protected:";  // which plain values lack
constexpr auto keyFile = "device.key";
// AES-256 takes a key of 32 bytes. Twelve bytes are GCM's default nonce length, so Cipher needn't
// set one.
constexpr size_t keySize = 32, nonceSize = 12, tagSize = 16;

unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

std::string MakeRandom(size_t size) {
  std::string random(size, '\0');
  // Failing here keeps the zeros from being used as a key or nonce.
  if (RAND_bytes(Bytes(random), int(size)) != 1) throw Error("No random numbers");
  return random;
}

// Unlike TakeKey this makes no new key, which couldn't open what the old one had encrypted.
std::string ReadKey() {
  const std::string key = engine::Files::Read(keyFile).value_or("");
  if (key.size() != keySize) throw Error("The device's key is missing or damaged");
  return key;
}

// A damaged key opens nothing any more, so another one may take its place.
std::string TakeKey() {
  std::string key = engine::Files::Read(keyFile).value_or("");
  if (key.size() != keySize) engine::Files::Write(keyFile, key = MakeRandom(keySize));
  return key;
}

// Encrypts or decrypts with AES-GCM, which notices any change. The tag is written or checked.
std::string Cipher(bool encrypt, std::string_view text, const std::string& key, std::string_view nonce,
                   std::string& tag) {
  // The holder frees the context also when a step below throws.
  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> holder(EVP_CIPHER_CTX_new(),
                                                                               EVP_CIPHER_CTX_free);
  EVP_CIPHER_CTX* cipher = holder.get();
  const auto require = [](int success) {
    if (success != 1) throw Error("The secret can't be read on this device");
  };
  // GCM keeps the length, so the result needs no room for padding.
  std::string result(text.size(), '\0');
  int size = 0;
  require(EVP_CipherInit_ex(cipher, EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(nonce), encrypt));
  // The tag to compare with must be set before the final step, while a new one can be fetched only
  // after it.
  if (!encrypt) require(EVP_CIPHER_CTX_ctrl(cipher, EVP_CTRL_GCM_SET_TAG, tagSize, tag.data()));
  require(EVP_CipherUpdate(cipher, Bytes(result), &size, Bytes(text), int(text.size())));
  // When decrypting, this fails if the text, nonce, tag or key doesn't match, so altered text
  // isn't returned.
  require(EVP_CipherFinal_ex(cipher, Bytes(result) + size, &size));
  if (encrypt) require(EVP_CIPHER_CTX_ctrl(cipher, EVP_CTRL_GCM_GET_TAG, tagSize, tag.data()));
  return result;
}

std::string Protect(std::string_view secret) {
  // Each call needs a fresh nonce, because GCM loses its protection when one is used twice with
  // the same key.
  const std::string nonce = MakeRandom(nonceSize);
  std::string tag(tagSize, '\0');
  // This stands on a line of its own because it fills the tag that the next line joins in.
  const std::string hidden = Cipher(true, secret, TakeKey(), nonce, tag);
  return std::string(mark) + Digest::ToBase64(nonce + tag + hidden);
}

std::string Reveal(std::string_view text) {
  const std::string block = Digest::FromBase64(text.substr(mark.size()));
  // An empty secret gives exactly 12 + 16 = 28 bytes and is still valid; anything shorter couldn't
  // be split.
  if (block.size() < nonceSize + tagSize) throw FormatError("The secret is damaged");
  std::string tag = block.substr(nonceSize, tagSize);
  return Cipher(false, std::string_view(block).substr(nonceSize + tagSize), ReadKey(),
                std::string_view(block).substr(0, nonceSize), tag);
}

}  // namespace

void ProtectedPreferences::SetText(std::string_view key, std::string_view secret) {
  engine::Preferences::SetText(key, Protect(secret));
}

std::string ProtectedPreferences::GetText(std::string_view key) {
  const std::string text = engine::Preferences::GetText(key);
  if (text.starts_with(mark)) return Reveal(text);
  if (text.empty()) return "";
  engine::World::Current().Guard([&] {
    // Stores the text again under the same key, now with the mark, so the next call takes the path
    // through Reveal.
    SetText(key, text);
    engine::Preferences::Save();
  });
  return text;
}

}  // namespace framework
