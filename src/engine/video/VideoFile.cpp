/*
 * Takes an .mp4 apart into the places, times and decoder setups of its pictures and sound. The
 * constructor looks for the box with the tracks and hands them to ReadTrack, which reads the
 * setup, then sizes, places and times in this order, as the places are sums of the sizes. The
 * parsing goes through Reader, whose bound check turns a missing part into std::invalid_argument.
 * The views it gives out point into the bytes of the file and live no longer than those.
 */
#include "VideoFile.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace engine {

// The length is given because the text begins with a zero byte, where the view would otherwise
// end.
static constexpr std::string_view mark("\0\0\0\1", 4);  // before each piece of a picture in a stream

namespace {

// Numbers of a file, the highest byte first.
class Reader {
 public:
  explicit Reader(std::string_view rest) : _rest(rest) {}

  std::string_view Take(uint64_t count) {
    // Counts come straight from the file, so any 64-bit number may arrive here; it is compared
    // before anything moves.
    if (count > _rest.size()) throw std::invalid_argument("The video is cut off");
    const std::string_view taken = _rest.substr(0, count);
    _rest.remove_prefix(count);
    return taken;
  }
  void Skip(uint64_t count) { Take(count); }
  uint64_t Number(size_t bytes) {
    uint64_t number = 0;
    // The bytes 01 02 give 1 * 256 + 2 = 258. Without the cast a byte above 0x7F could be negative
    // and spoil the higher bits.
    for (const char byte : Take(bytes)) number = number << 8 | uint8_t(byte);
    return number;
  }
  std::string_view Rest() const { return _rest; }
  bool IsAtEnd() const { return _rest.empty(); }

 private:
  std::string_view _rest;
};

struct Box {
  std::string_view name, content;
};

// The size of a box includes its own head. A size of 16 leaves 8 bytes of content after the size
// and the name; a size of 1 means that the real one follows in 8 more bytes, which makes the head
// 16 long.
Box TakeBox(Reader& reader) {
  const size_t before = reader.Rest().size();
  uint64_t size = reader.Number(4);
  const std::string_view name = reader.Take(4);
  if (size == 1) size = reader.Number(8);
  if (size == 0) size = before;  // the last one
  const size_t head = before - reader.Rest().size();
  // A size below that of the head would wrap round to a huge number in the subtraction.
  if (size < head) throw std::invalid_argument("The video is broken");
  return {name, reader.Take(size - head)};
}

// The first box of this name; an empty one when there is none. "mdia/minf" lies in two.
std::string_view Find(std::string_view content, std::string_view path) {
  // Names have four letters, so the rest of a path begins at 5, behind the slash. Fewer than 8
  // bytes can't hold a head and end the search. Only the first box of a name is entered, even if
  // the rest of the path isn't in it.
  const std::string_view name = path.substr(0, 4);
  for (Reader reader(content); reader.Rest().size() >= 8;)
    if (const Box box = TakeBox(reader); box.name == name)
      return path.size() > 4 ? Find(box.content, path.substr(5)) : box.content;
  return {};
}

// A table's entries, after its version.
Reader OpenTable(std::string_view table, uint64_t& count) {
  Reader reader(table);
  // A table that Find didn't get is empty and throws here. The count is passed on unchecked:
  // callers must bound their loops by what they read or fill.
  reader.Skip(4);
  count = reader.Number(4);
  return reader;
}

std::vector<VideoFile::Sample> ReadSizes(std::string_view table, size_t fileSize) {
  Reader reader(table);
  reader.Skip(4);
  const uint64_t same = reader.Number(4), count = reader.Number(4);
  // Checked before the vector is made, so a false count can't claim huge memory. With one size of
  // 100 for all, a file of 1000 bytes has room for 10 samples; otherwise each size takes 4 bytes
  // of the table.
  if (count > (same ? fileSize / same : table.size() / 4)) throw std::invalid_argument("The video is broken");
  std::vector<VideoFile::Sample> samples(count);
  for (auto& sample : samples) sample.size = same ? same : reader.Number(4);
  return samples;
}

// Samples lie in chunks; runs of chunks have the same number of them.
void ReadPlaces(std::string_view tables, size_t fileSize, std::vector<VideoFile::Sample>& samples) {
  const std::string_view longPlaces = Find(tables, "co64");
  uint64_t runCount = 0, chunkCount = 0;
  Reader runs = OpenTable(Find(tables, "stsc"), runCount);
  Reader chunks = OpenTable(longPlaces.empty() ? Find(tables, "stco") : longPlaces, chunkCount);
  // A run names its first chunk, counted from 1, and lasts until the next run begins. With runs of
  // 3 samples from chunk 1 and 2 from chunk 4, chunks 1 to 3 hold three each. The 0 matches no
  // chunk, so the last run goes on to the end.
  uint64_t perChunk = 0, nextRun = runCount ? runs.Number(4) : 0;
  auto sample = samples.begin();
  for (uint64_t chunk = 1; chunk <= chunkCount && sample != samples.end(); ++chunk) {
    if (chunk == nextRun) {
      perChunk = runs.Number(4);
      runs.Skip(4);
      nextRun = --runCount ? runs.Number(4) : 0;
    }
    uint64_t place = chunks.Number(longPlaces.empty() ? 4 : 8);
    for (uint64_t i = 0; i < perChunk && sample != samples.end(); ++i, ++sample) {
      // Subtracting can't overflow, as the place is known to be within the file; adding the size
      // to it could.
      if (place > fileSize || sample->size > fileSize - place)
        throw std::invalid_argument("The video is cut off");
      sample->offset = place;
      place += sample->size;
    }
  }
  if (sample != samples.end()) throw std::invalid_argument("The video is broken");
}

// Fills in the times and returns the length; samples must not be empty, as the minimum below needs
// one. Three samples of 512 at 12800 units a second start at 0, 0.04 and 0.08, and the length is
// 0.12.
double ReadTimes(std::string_view tables, double unit, std::vector<VideoFile::Sample>& samples) {
  uint64_t count = 0, now = 0;
  Reader lengths = OpenTable(Find(tables, "stts"), count);
  auto sample = samples.begin();
  for (; count > 0; --count) {
    const uint64_t run = lengths.Number(4), length = lengths.Number(4);
    for (uint64_t i = 0; i < run && sample != samples.end(); ++i, ++sample, now += length)
      sample->time = double(now) * unit;
  }
  if (const std::string_view shifts = Find(tables, "ctts"); !shifts.empty()) {
    Reader reader = OpenTable(shifts, count);
    sample = samples.begin();
    for (; count > 0; --count) {
      const uint64_t run = reader.Number(4);
      // Shifts may be negative: 0xFFFFFE00 is -512.
      const auto shift = int32_t(reader.Number(4));
      for (uint64_t i = 0; i < run && sample != samples.end(); ++i, ++sample) sample->time += shift * unit;
    }
  }
  // Those that are decoded before they are shown move all the others back.
  const double first = std::ranges::min(samples, {}, &VideoFile::Sample::time).time;
  // With shifts of 1024, 2048 and 512 the times 0, 0.04 and 0.08 become 0.08, 0.20 and 0.12, and
  // then 0, 0.12 and 0.04: the third is shown before the second.
  for (auto& moved : samples) moved.time -= first;
  return double(now) * unit;
}

}  // namespace

VideoFile::VideoFile(std::string bytes) : _bytes(std::move(bytes)) {
  std::string_view film;
  for (Reader reader(_bytes); !reader.IsAtEnd();)  // to the end, which may be missing
    if (const Box box = TakeBox(reader); box.name == "moov") film = box.content;
  for (Reader reader(film); !reader.IsAtEnd();)
    if (const Box box = TakeBox(reader); box.name == "trak") ReadTrack(box.content);
  constexpr double longest = 600;  // a broken one could keep the player for years
  if (pictures.samples.empty()) throw std::invalid_argument("The file has no H.264 video");
  if (!(pictures.length > 0 && pictures.length < longest))
    throw std::invalid_argument("The video is too long");
}

void VideoFile::ReadTrack(std::string_view track) {
  const std::string_view tables = Find(track, "mdia/minf/stbl");
  uint64_t count = 0;
  Reader entries = OpenTable(Find(tables, "stsd"), count);
  const Box entry = TakeBox(entries);
  const bool isPicture = entry.name == "avc1" || entry.name == "avc3";
  Track& read = isPicture ? pictures : sound;
  // A filled list of samples marks a kind as read, so a further track of that kind is passed over,
  // as are tracks of other kinds.
  if ((!isPicture && entry.name != "mp4a") || !read.samples.empty()) return;

  if (isPicture)
    ReadPictureSetup(entry.content);
  else
    ReadSoundSetup(entry.content);
  Reader head(Find(track, "mdia/mdhd"));
  const uint64_t version = head.Number(1);
  // Skips the flags and two dates, which have 8 bytes each in version 1 and 4 otherwise: 3 + 16 or
  // 3 + 8.
  head.Skip(version == 1 ? 19 : 11);
  const uint64_t perSecond = head.Number(4);
  std::vector<Sample> samples = ReadSizes(Find(tables, "stsz"), _bytes.size());
  if (samples.empty() || perSecond == 0) return;
  ReadPlaces(tables, _bytes.size(), samples);
  read.length = ReadTimes(tables, 1 / double(perSecond), samples);
  read.samples = std::move(samples);
}

void VideoFile::ReadPictureSetup(std::string_view entry) {
  constexpr int largestSide = 2048;
  Reader reader(entry);
  reader.Skip(24);
  width = int(reader.Number(2));
  height = int(reader.Number(2));
  if (std::min(width, height) < 1 || std::max(width, height) > largestSide)
    throw std::invalid_argument("The video is too large");
  // The fixed fields take 24 + 4 + 50 = 78 bytes; the nested boxes begin behind them.
  reader.Skip(50);
  Reader setup(Find(reader.Rest(), "avcC"));
  setup.Skip(4);
  // The low two bits hold the size less one: 3 means 4 bytes. Picture parts the samples by it.
  _lengthSize = (setup.Number(1) & 3) + 1;
  // The first count has just the low five bits of its byte, so 0xE1 means one piece; the second
  // has the whole byte.
  for (const uint64_t mask : {0x1F, 0xFF})  // for the whole film, then for its pictures
    for (uint64_t count = setup.Number(1) & mask; count > 0; --count)
      pictures.setup.append(mark).append(setup.Take(setup.Number(2)));
}

// The decoder's part lies in nested descriptions: a kind, a length in groups of seven bits, the content.
void VideoFile::ReadSoundSetup(std::string_view entry) {
  Reader reader(entry);
  reader.Skip(28);
  Reader description(Find(reader.Rest(), "esds"));
  description.Skip(4);
  // The bytes of each description's own fields, which lie before the next one nested in it; the
  // innermost has none, and its content is the setup.
  for (const size_t head : {3, 13, 0}) {
    description.Skip(1);
    uint64_t length = 0, part = 0;
    // A set high bit says that another byte follows: 0x81 0x05 is 1 * 128 + 5 = 133. The bound
    // stops the loop before an endless row of such bytes overflows the length.
    do length = length << 7 | ((part = description.Number(1)) & 0x7F);
    while (part & 0x80 && length < _bytes.size());
    description = Reader(description.Take(length));
    description.Skip(head);
  }
  sound.setup = description.Rest();
}

std::string VideoFile::Picture(const Sample& sample) const {
  std::string stream;
  for (Reader reader(Bytes(sample)); reader.Rest().size() > _lengthSize;) {
    const uint64_t length = reader.Number(_lengthSize);
    // A piece that claims more than the sample has left is cut to what is there, so a spoilt
    // picture reaches the decoder instead of throwing here.
    stream.append(mark).append(reader.Take(std::min<uint64_t>(length, reader.Rest().size())));
  }
  return stream;
}

}  // namespace engine
