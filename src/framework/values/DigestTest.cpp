/*
 * Checks the digests and encodings of Digest by known values and round trips, then BinaryWriter
 * together with BinaryReader, and the choice of a device's id. A round trip alone would miss a
 * mistake made alike in both directions, so some tests look at the bytes as well.
 */
#include <gtest/gtest.h>

#include <sstream>

#include "BitConverterExtensions.h"
#include "Digest.h"
#include "HashUtils.h"
#include "StringConverter.h"
#include "engine/TestWorld.h"
#include "engine/platform/Device.h"
#include "framework/device/DeviceId.h"
#include "framework/spare/values/BinaryRecords.h"

namespace framework {
namespace {

TEST(DigestTest, KnownDigests) {
  EXPECT_EQ(Digest::MD5("abc"), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(Digest::SHA1("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
  EXPECT_EQ(Digest::SHA256(""), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
  // 512 bits are 64 bytes, with two digits each.
  EXPECT_EQ(Digest::SHA512("abc").size(), 128u);
  EXPECT_EQ(JenkinsHash::Generate("a"), 0xca2e9442u);
  EXPECT_EQ(JenkinsHash::Generate(""), 0u);
}

TEST(DigestTest, Base64) {
  // The last case gives its length, because the zero byte would otherwise end the text.
  const std::pair<std::string, std::string> cases[] = {
      {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {std::string("\0\xff", 2), "AP8="}};
  for (const auto& [data, text] : cases) {
    EXPECT_EQ(Digest::ToBase64(data), text);
    EXPECT_EQ(Digest::FromBase64(text), data);
  }
  // "Zg" and "Zm9v!" aren't whole groups of four, "Z===" and "====" have padding too early, and
  // "Zm 9" has a space inside.
  for (const std::string text : {"Zg", "Z===", "====", "Zm9v!", "Zm 9"})
    EXPECT_THROW(Digest::FromBase64(text), FormatError) << text;
  // Becomes "+/8=" first, with the values 62, 63 and 60, whose first 16 bits are fb ff.
  EXPECT_EQ(Digest::SafeBase64Decode("-_8"), "\xfb\xff");
  EXPECT_EQ(Digest::SafeBase64Decode(" /8="), "\xfb\xff");
}

TEST(DigestTest, StreamsAreCopiedInPieces) {
  std::istringstream input(std::string(25, 'x'));
  std::ostringstream output;
  EXPECT_EQ(Digest::CopyTo(input, output, 10), 25);
  EXPECT_EQ(output.str(), std::string(25, 'x'));
}

TEST(DigestTest, CompressedDataComesBack) {
  std::string data;
  // 7919 and 1000 share no factor, so the numbers repeat after 1,000 steps: there is something to
  // compress, but not just one long run.
  for (int i = 0; data.size() < 70'000; ++i) data += std::to_string(i * 7919 % 1000);
  data.resize(70'000);
  for (const size_t size : {0, 1, 100, 70'000}) {
    const std::string block = Digest::CompressLZMA(data.substr(0, size));
    EXPECT_EQ(Digest::DecompressLZMA(block), data.substr(0, size));
    // The first byte packs three settings as (pb * 5 + lp) * 9 + lc, so (2 * 5 + 0) * 9 + 3 = 93.
    // The dictionary's size follows at 1 and the length at 5; each read moves the offset on.
    size_t offset = 1;
    EXPECT_EQ(block[0], 93);
    EXPECT_EQ(BitConverterExtensions::ReadInt32(block, offset), size == 70'000 ? 69'632 : 0x8000);
    EXPECT_EQ(BitConverterExtensions::ReadInt32(block, offset), int(size));
  }
  std::string damaged = Digest::CompressLZMA(data);
  // Eight bytes are one too few for the header.
  EXPECT_THROW(Digest::DecompressLZMA(damaged.substr(0, 8)), ArgumentError);
  EXPECT_THROW(Digest::DecompressLZMA(damaged.substr(0, damaged.size() / 2)), Error);
  // Overwrites the length in the header with one above the limit.
  BitConverterExtensions::Write(int32_t(0x7fffffff), damaged, 5);
  EXPECT_THROW(Digest::DecompressLZMA(damaged), Error);
}

TEST(BinaryRecordsTest, ComeBackInTheirOrder) {
  const Guid guid = StringConverter::ToGuid("00112233-4455-6677-8899-aabbccddeeff");
  const std::map<std::string, std::string> info{{"a", "1"}, {"b", std::string(300, 'x')}};
  BinaryWriter writer;
  writer.Write(guid);
  writer.WriteVector3({1, 2, 3});
  writer.WriteUTF8String("é");
  writer.WriteFence();
  writer.Write(info);
  writer.Write(std::map<std::string, std::string>());
  writer.Write7BitEncodedInt(300);
  writer.Write7BitEncodedInt(-1);
  // The first three groups of the Guid are stored with the lowest byte first, so 00112233 becomes
  // 33221100; the rest keeps its order.
  EXPECT_EQ(Digest::ToHexString(writer.Data()).substr(0, 32), "33221100554477668899aabbccddeeff");
  // Seven bits go into each byte, the lowest first, and the top bit says that more follow: 300 is
  // 44 + 2 * 128, so ac 02. As 32 unsigned bits -1 needs five bytes.
  EXPECT_TRUE(writer.Data().ends_with(std::string_view("!\0\xac\x02\xff\xff\xff\xff\x0f", 9)));

  BinaryReader reader(writer.Data());
  EXPECT_EQ(reader.ReadGuid(), guid);
  EXPECT_EQ(reader.ReadVector3(), engine::Vector3(1, 2, 3));
  EXPECT_EQ(reader.ReadUTF8String(), "é");
  // The right fence is read straight afterwards, so a failed comparison must not use up its bytes.
  EXPECT_THROW(reader.ReadFence("<other>"), InvalidOperationError);
  reader.ReadFence();
  EXPECT_EQ(reader.ReadDictionary(), info);
  EXPECT_TRUE(reader.ReadDictionary().empty());
  EXPECT_EQ(reader.Read7BitEncodedInt(), 300);
  EXPECT_EQ(reader.Read7BitEncodedInt(), -1);
  EXPECT_THROW(reader.Read7BitEncodedInt(), OutOfRangeError);

  // A length of 268,435,455 with nothing behind it.
  EXPECT_THROW(BinaryReader("\xff\xff\xff\x7f").ReadUTF8String(), FormatError);
  // Five bytes already hold 32 bits, so a sixth is refused.
  EXPECT_THROW(BinaryReader("\xff\xff\xff\xff\xff\x01").Read7BitEncodedInt(), FormatError);
}

TEST(DeviceIdTest, TraitsStandInForAMissingIdentifier) {
  DeviceId::Traits traits;
  traits.uniqueIdentifier = "f00d";
  traits.platform = "Android";
  traits.isMobile = true;
  traits.screenWidth = 720;
  traits.screenHeight = 1280;
  traits.dpi = 320.5f;
  EXPECT_EQ(DeviceId::GetDeviceId(traits), "f00d");
  traits.uniqueIdentifier = "n/a";
  // "n/a" counts as missing. The id is then made of the platform, the identifier as given, the
  // longer side, the shorter side and the dpi with four decimals.
  EXPECT_EQ(DeviceId::GetDeviceId(traits), "G-" + Digest::MD5("Androidn/a1280720320.5000"));
  std::swap(traits.screenWidth, traits.screenHeight);
  EXPECT_EQ(DeviceId::GetDeviceId(traits), "G-" + Digest::MD5("Androidn/a1280720320.5000")) << "turned";
  const engine::TestWorld world;
  EXPECT_EQ(DeviceId::GetDeviceId(), engine::Device::Id());
}

}  // namespace
}  // namespace framework
