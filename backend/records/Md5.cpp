/*
 * Hashes bytes with OpenSSL and writes the digest as hexadecimal text.
 */
#include "Md5.h"

#include <openssl/evp.h>

#include <span>

namespace backend {

std::string Md5(std::string_view bytes) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned int size = 0;
  EVP_Digest(bytes.data(), bytes.size(), digest, &size, EVP_md5(), nullptr);
  std::string text;
  for (const unsigned char byte : std::span(digest, size)) {
    constexpr const char* digits = "0123456789abcdef";
    // The upper half comes first: a byte of 10 gives "0a".
    text += {digits[byte >> 4], digits[byte & 15]};
  }
  return text;
}

}  // namespace backend
