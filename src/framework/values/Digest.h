#pragma once

#include <cstddef>
#include <cstdint>
#include <iosfwd>
#include <string>
#include <string_view>

// Fingerprints and other forms of blocks of bytes. Digests are lower-case hexadecimal texts.
namespace framework::Digest {

std::string MD5(std::string_view data);
std::string SHA1(std::string_view data);
std::string SHA256(std::string_view data);
std::string SHA384(std::string_view data);
std::string SHA512(std::string_view data);

std::string ToHexString(std::string_view data);
std::string ToBase64(std::string_view data);
std::string FromBase64(std::string_view text);
std::string SafeBase64Decode(std::string text);  // from a web address, where "-" and "_" stand for signs

// How many bytes there were.
int64_t CopyTo(std::istream& input, std::ostream& output, size_t bufferSize = 10240);

// A raw LZMA stream behind 5 bytes of its properties and the length of the data in 32 bits.
std::string CompressLZMA(std::string_view data);
std::string DecompressLZMA(std::string_view block);

}  // namespace framework::Digest
