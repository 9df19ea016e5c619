/*
 * Makes digests with OpenSSL, turns bytes into hexadecimal or Base64 text, copies streams and
 * packs data with liblzma. The named digests differ just in the kind that they hand to Compute.
 * Both LZMA directions share one block layout, a header of 9 bytes before the raw stream, and run
 * through LzmaStream; when unpacking, the length in the header limits the output.
 */
#include "Digest.h"

#include <lzma.h>
#include <openssl/evp.h>

#include <algorithm>
#include <cstdlib>
#include <istream>
#include <memory>
#include <ostream>
#include <vector>

#include "BitConverterExtensions.h"
#include "Errors.h"

namespace framework::Digest {

static const unsigned char* Bytes(std::string_view data) {
  return reinterpret_cast<const unsigned char*>(data.data());
}

static std::string Compute(std::string_view data, const EVP_MD* kind) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (!EVP_Digest(data.data(), data.size(), digest, &size, kind, nullptr)) throw Error("Digest failed");
  // The buffer has room for the longest digest; size tells how much of it was filled, such as 16
  // bytes for MD5.
  return ToHexString({reinterpret_cast<char*>(digest), size});
}

std::string MD5(std::string_view data) { return Compute(data, EVP_md5()); }
std::string SHA1(std::string_view data) { return Compute(data, EVP_sha1()); }
std::string SHA256(std::string_view data) { return Compute(data, EVP_sha256()); }
std::string SHA384(std::string_view data) { return Compute(data, EVP_sha384()); }
std::string SHA512(std::string_view data) { return Compute(data, EVP_sha512()); }

std::string ToHexString(std::string_view data) {
  std::string text;
  text.reserve(data.size() * 2);
  for (const char byte : data) {
    // Without the cast a byte from 0x80 up could be negative and point before the table. 0xaf
    // gives 10 and 15, so "af".
    text += "0123456789abcdef"[uint8_t(byte) >> 4];
    text += "0123456789abcdef"[uint8_t(byte) & 15];
  }
  return text;
}

std::string ToBase64(std::string_view data) {
  // Three bytes become four characters, and a group that is begun counts as whole: 4 bytes give 6
  // / 3 * 4 = 8.
  std::string text((data.size() + 2) / 3 * 4, '\0');
  EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), Bytes(data), int(data.size()));
  return text;
}

std::string FromBase64(std::string_view text) {
  std::string data(text.size() / 4 * 3, '\0');
  const size_t padding = text.ends_with("==") ? 2 : text.ends_with('=');
  // EVP_DecodeBlock writes whole groups of three bytes, and nothing for an incomplete group.
  const int decoded =
      EVP_DecodeBlock(reinterpret_cast<unsigned char*>(data.data()), Bytes(text), int(text.size()));
  // "=" may stand just in the padding at the end. In "Z===" the padding counts as 2, but the first
  // "=" is at 1, before 4 - 2, so it is refused. Without any "=" find returns npos, which is never
  // smaller.
  if (text.size() % 4 != 0 || text.find('=') < text.size() - padding || decoded != int(data.size()))
    throw FormatError("Not a Base64 text");
  // The padding was decoded as zero bytes: "Zg==" gives three bytes, and cutting two leaves "f".
  data.resize(data.size() - padding);
  return data;
}

std::string SafeBase64Decode(std::string text) {
  for (char& sign : text) sign = sign == ' ' || sign == '-' ? '+' : sign == '_' ? '/' : sign;
  // Such texts often come without padding, so it is filled up to a multiple of four: 3 characters
  // become 4.
  text.resize((text.size() + 3) / 4 * 4, '=');
  return FromBase64(text);
}

int64_t CopyTo(std::istream& input, std::ostream& output, size_t bufferSize) {
  std::vector<char> buffer(bufferSize);
  int64_t copied = 0;
  // The last piece is usually short and makes the stream fail, so the count decides and not the
  // state of the stream. 25 bytes with a buffer of 10 come as 10, 10 and 5.
  while (input.read(buffer.data(), std::streamsize(buffer.size())), input.gcount() > 0) {
    output.write(buffer.data(), input.gcount());
    copied += input.gcount();
  }
  return copied;
}

static constexpr size_t propertiesSize = 5;
static constexpr size_t headerSize = propertiesSize + sizeof(int32_t);
static constexpr int32_t longestData = 256 << 20;  // a damaged block must not take all memory

namespace {

// A coder that turns all its input into output.
class LzmaStream {
 public:
  LzmaStream() = default;
  // A copy would release the same coder state a second time.
  LzmaStream(const LzmaStream&) = delete;
  ~LzmaStream() { lzma_end(&_stream); }

  lzma_stream* Get() { return &_stream; }
  // expectedSize is a guess for the first buffer, used up to 1 MiB; after that the buffer doubles
  // until the coder is done or longest is reached. It must not be 0, or the first buffer would
  // have no room and never grow.
  std::string Run(std::string_view input, size_t expectedSize, size_t longest) {
    std::string output;
    _stream.next_in = Bytes(input);
    _stream.avail_in = input.size();
    lzma_ret result = LZMA_OK;
    while (result == LZMA_OK && output.size() < longest) {
      const size_t done = output.size();
      output.resize(std::min(longest, std::max(done * 2, std::min<size_t>(expectedSize, 1 << 20))));
      // Set anew in each round, since resizing may have moved the text.
      _stream.next_out = reinterpret_cast<uint8_t*>(output.data()) + done;
      _stream.avail_out = output.size() - done;
      result = lzma_code(&_stream, LZMA_FINISH);
      // Cuts off what the coder didn't fill, so that the size is again the number of bytes
      // written.
      output.resize(output.size() - _stream.avail_out);
    }
    // LZMA_OK is left when the output filled up to longest before the coder reported its end.
    // Input that breaks off early gives another result and throws.
    if (result != LZMA_OK && result != LZMA_STREAM_END) throw Error("LZMA stream is damaged");
    return output;
  }

 private:
  lzma_stream _stream = LZMA_STREAM_INIT;
};

}  // namespace

static lzma_options_lzma SetupLZMA(size_t dataLength) {
  lzma_options_lzma options{};
  // The preset fills in all fields, so it has to come before the settings below.
  lzma_lzma_preset(&options, LZMA_PRESET_DEFAULT);
  // Rounded down to whole KiB, but at least 32 KiB: 70,000 bytes give 69,632, and 100 bytes give
  // 32,768.
  options.dict_size = std::max<uint32_t>(uint32_t(dataLength) / 1024 * 1024, 0x8000);
  options.pb = 2;
  options.lc = 3;
  options.lp = 0;
  options.mode = LZMA_MODE_NORMAL;
  options.nice_len = 128;
  options.mf = LZMA_MF_BT4;
  return options;
}

std::string CompressLZMA(std::string_view data) {
  if (data.size() > size_t(longestData)) throw ArgumentError("Data is too long", "data");
  lzma_options_lzma options = SetupLZMA(data.size());
  const lzma_filter filters[] = {{LZMA_FILTER_LZMA1, &options}, {LZMA_VLI_UNKNOWN, nullptr}};
  std::string header(headerSize, '\0');
  LzmaStream stream;
  if (lzma_properties_encode(filters, reinterpret_cast<uint8_t*>(header.data())) != LZMA_OK ||
      lzma_raw_encoder(stream.Get(), filters) != LZMA_OK)
    throw Error("LZMA encoder can't start");
  BitConverterExtensions::Write(int32_t(data.size()), header, propertiesSize);
  // At least 16, so that empty data gets a buffer too.
  return header + stream.Run(data, std::max<size_t>(data.size() * 3 / 4, 16), SIZE_MAX);
}

std::string DecompressLZMA(std::string_view block) {
  if (block.size() < headerSize) throw ArgumentError("Bad LZMA stream. Props not found.");
  size_t offset = propertiesSize;
  const int32_t length = BitConverterExtensions::ReadInt32(block, offset);
  // Tested before any memory is taken by this length.
  if (length < 0 || length > longestData) throw Error("LZMA stream is damaged");
  if (length == 0) return "";

  lzma_filter filters[] = {{LZMA_FILTER_LZMA1, nullptr}, {LZMA_VLI_UNKNOWN, nullptr}};
  if (lzma_properties_decode(filters, nullptr, Bytes(block), propertiesSize) != LZMA_OK)
    throw Error("LZMA stream is damaged");
  // liblzma allocated these options and leaves them to the caller; the owner also frees them when
  // something below throws.
  const std::unique_ptr<void, void (*)(void*)> owner(filters[0].options, std::free);
  auto& options = *static_cast<lzma_options_lzma*>(filters[0].options);
  // A larger dictionary than the text is never looked at.
  options.dict_size = std::min(options.dict_size, uint32_t(length));
  LzmaStream stream;
  if (lzma_raw_decoder(stream.Get(), filters) != LZMA_OK) throw Error("LZMA stream is damaged");
  std::string data = stream.Run(block.substr(headerSize), size_t(length), size_t(length));
  // A stream that ends properly but too early is refused here.
  if (data.size() != size_t(length)) throw Error("LZMA stream is damaged");
  return data;
}

}  // namespace framework::Digest
