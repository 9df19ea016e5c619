/*
 * Turns pictures and one sound into the bytes of an MP4 file with H.264 and AAC. The constructor
 * prepares the encoder, and each Add encodes its picture at once, gathering the bytes, the size of
 * each picture and the numbers of the whole ones. Finish then encodes the sound, describes both
 * tracks from those sizes and puts the description before the data. It has to come after the last
 * Add and needs at least one picture, since the encoder's setup is picked out of what Add
 * receives. All of it stays in memory until then.
 */
#include "VideoWriter.h"

#include <vo-aacenc/cmnMemory.h>
#include <vo-aacenc/voAAC.h>
#include <wels/codec_api.h>

#include <algorithm>
#include <stdexcept>

using engine::AudioClip;

// The highest byte comes first, as MP4 wants it: Number(2, 960) is 03 C0. Filled from the end;
// what doesn't fit is dropped without a word.
static std::string Number(size_t bytes, uint64_t value) {
  std::string text(bytes, '\0');
  for (size_t i = bytes; i-- > 0; value >>= 8) text[i] = char(value);
  return text;
}
static std::string Word(uint64_t value) { return Number(4, value); }
static std::string Nothing(size_t bytes) { return std::string(bytes, '\0'); }

// The length counts its own four bytes and the name's four, so a content of 12 bytes says 20.
static std::string Box(const std::string& name, const std::string& content) {
  return Word(content.size() + 8) + name + content;
}

VideoWriter::VideoWriter(int width, int height, int picturesPerSecond, int bitsPerSecond)
    : _width(width), _height(height), _rate(picturesPerSecond) {
  WelsCreateSVCEncoder(&_encoder);
  SEncParamExt habits;
  _encoder->GetDefaultParams(&habits);
  habits.iPicWidth = width;
  habits.iPicHeight = height;
  habits.fMaxFrameRate = float(picturesPerSecond);
  habits.iTargetBitrate = bitsPerSecond;
  habits.iRCMode = RC_QUALITY_MODE;
  // A whole picture at least every four seconds, 100 pictures at 25 a second. Players can jump
  // only to these.
  habits.uiIntraPeriod = unsigned(picturesPerSecond) * 4;
  habits.eSpsPpsIdStrategy = CONSTANT_ID;  // the file tells them once
  // Each Add has to yield one picture, for the table of times gives all of them the same duration.
  habits.bEnableFrameSkip = false;
  habits.iMultipleThreadIdc = 1;  // so that each build makes the same file
  // The encoder thinks in layers of several sizes; the only one here repeats the values of the
  // whole.
  habits.sSpatialLayers[0].iVideoWidth = width;
  habits.sSpatialLayers[0].iVideoHeight = height;
  habits.sSpatialLayers[0].fFrameRate = habits.fMaxFrameRate;
  habits.sSpatialLayers[0].iSpatialBitrate = bitsPerSecond;
  int silence = WELS_LOG_QUIET;
  _encoder->SetOption(ENCODER_OPTION_TRACE_LEVEL, &silence);
  if (_encoder->InitializeExt(&habits) != 0) throw std::runtime_error("No video can be made");
}

VideoWriter::~VideoWriter() {
  _encoder->Uninitialize();
  WelsDestroySVCEncoder(_encoder);
}

// Wants exactly width * height pixels with red in the lowest byte, and an even width and height,
// since color is kept at half of each.
void VideoWriter::Add(const engine::Texture::Pixels& picture) {
  const auto width = size_t(_width), height = size_t(_height);
  std::vector<unsigned char> light(width * height), blue(light.size() / 4), red(light.size() / 4);
  for (size_t y = 0; y < height; ++y)
    for (size_t x = 0; x < width; ++x) {
      const uint32_t pixel = picture[y * width + x];
      const int r = pixel & 0xFF, g = pixel >> 8 & 0xFF, b = pixel >> 16 & 0xFF;
      // Brightness in the narrow range of video: black becomes 16, and white (220 * 255 + 128 >>
      // 8) + 16 = 235.
      light[y * width + x] = (unsigned char)(((66 * r + 129 * g + 25 * b + 128) >> 8) + 16);
      // The upper left pixel of each two by two speaks for the color of all four.
      if (x % 2 || y % 2) continue;
      const size_t place = y / 2 * (width / 2) + x / 2;
      // The factors add up to 0, so any gray gives 128 in both. The sum may be negative before 128
      // is added.
      blue[place] = (unsigned char)(((-38 * r - 74 * g + 112 * b + 128) >> 8) + 128);
      red[place] = (unsigned char)(((112 * r - 94 * g - 18 * b + 128) >> 8) + 128);
    }
  SSourcePicture source{};
  source.iColorFormat = videoFormatI420;
  source.iPicWidth = _width;
  source.iPicHeight = _height;
  source.iStride[0] = _width;
  source.iStride[1] = source.iStride[2] = _width / 2;
  source.pData[0] = light.data();
  source.pData[1] = blue.data();
  source.pData[2] = red.data();
  // In milliseconds, from the number of pictures so far: 0, 40, 80 at 25 a second.
  source.uiTimeStamp = (long long)(_pictures.sizes.size() * 1000 / size_t(_rate));
  SFrameBSInfo made{};
  if (_encoder->EncodeFrame(&source, &made) != 0) throw std::runtime_error("A picture can't be encoded");

  const size_t before = _pictures.samples.size();
  for (int i = 0; i < made.iLayerNum; ++i) {
    const SLayerBSInfo& layer = made.sLayerInfo[i];
    const char* at = reinterpret_cast<const char*>(layer.pBsBuf);
    // The pieces lie one after another in the layer's buffer, so the step must add the length of
    // the piece just read before it moves on to the next.
    for (int piece = 0; piece < layer.iNalCount; at += layer.pNalLengthInByte[piece++]) {
      constexpr int mark = 4, filmSetup = 7, pictureSetup = 8;
      // Each piece starts with a mark of four bytes. MP4 has the length of the piece in that place
      // instead.
      const std::string content(at + mark, size_t(layer.pNalLengthInByte[piece] - mark));
      // The low five bits tell the kind. Setup goes into the description of the track and not
      // among the pictures; should it come again, the later one replaces it.
      if (const int kind = content[0] & 31; kind == filmSetup || kind == pictureSetup)
        _setup[kind - filmSetup] = content;
      else
        _pictures.samples += Word(content.size()) + content;
    }
  }
  // All pieces of one picture count as a single entry, however many there are.
  _pictures.sizes.push_back(_pictures.samples.size() - before);
  // Comes after the size is added, because MP4 counts pictures from 1.
  if (made.eFrameType == videoFrameTypeIDR) _whole.push_back(_pictures.sizes.size());
}

VideoWriter::Track VideoWriter::Encode(const AudioClip& sound) {
  VO_AUDIO_CODECAPI encoder;
  voGetAACEncAPI(&encoder);
  // The encoder works with this memory until Uninit, so it has to live as long as the handle.
  VO_MEM_OPERATOR memory{cmnMemAlloc, cmnMemFree, cmnMemSet, cmnMemCopy, cmnMemCheck, nullptr, cmnMemMove};
  VO_CODEC_INIT_USERDATA user{VO_IMF_USERMEMOPERATOR, &memory, 0, 0};
  VO_HANDLE handle = nullptr;
  // The last 0 leaves out the header before each frame: the table of sizes in the file does its
  // work.
  AACENC_PARAM habits{sound.rate, 64'000, 1, 0};
  if (encoder.Init(&handle, VO_AUDIO_CodingAAC, &user) != 0 ||
      encoder.SetParam(handle, VO_PID_AAC_ENCPARAM, &habits) != 0)
    throw std::runtime_error("The sound can't be encoded");
  constexpr size_t atOnce = 1024;
  AudioClip::Samples samples = sound.GetSamples();
  // Filled up with silence to whole frames, or the last input would reach beyond the samples:
  // 846720 become 827 * 1024 = 846848.
  samples.resize((samples.size() + atOnce - 1) / atOnce * atOnce);
  Track track;
  for (size_t i = 0; i < samples.size(); i += atOnce) {
    // The length is in bytes, two for each sample of the one channel.
    VO_CODECBUFFER input{reinterpret_cast<VO_PBYTE>(&samples[i]), atOnce * 2, 0};
    std::string piece(8192, '\0');
    VO_CODECBUFFER output{reinterpret_cast<VO_PBYTE>(piece.data()), piece.size(), 0};
    VO_AUDIO_OUTPUTINFO info{};
    encoder.SetInputData(handle, &input);
    // Without a frame neither bytes nor a size are added, so the two lists keep in step.
    if (encoder.GetOutputData(handle, &output, &info) != 0) continue;
    track.samples.append(piece, 0, output.Length);
    track.sizes.push_back(output.Length);
  }
  encoder.Uninit(handle);
  return track;
}

// A single run: count entries that last equally long, in the track's own units of time.
static std::string Times(size_t count, size_t each) { return Word(0) + Word(1) + Word(count) + Word(each); }

// The second 0 says that the sizes differ and are listed.
static std::string Sizes(const std::vector<size_t>& sizes) {
  std::string table = Word(0) + Word(0) + Word(sizes.size());
  for (const size_t size : sizes) table += Word(size);
  return Box("stsz", table);
}

// An entry of a description of sound: its kind, its length, its content.
static std::string Entry(char kind, const std::string& content) {
  // The length has one byte, of which the format uses seven bits, so a content may have 127 at
  // most. The longest here has 25.
  return std::string(1, kind) + Number(1, content.size()) + content;
}

std::string VideoWriter::Finish(const AudioClip& sound) {
  const Track heard = Encode(sound);
  constexpr size_t atOnce = 1024;
  // In milliseconds, as mvhd declares with its 1000: 480 pictures at 25 a second make 19200.
  const size_t length = _pictures.sizes.size() * 1000 / size_t(_rate);
  // The matrix that neither turns nor scales. Its ones are written with 16 bits after the point,
  // the last with 30.
  const std::string straight = Word(0x10000) + Nothing(12) + Word(0x10000) + Nothing(12) + Word(0x40000000);

  // Bytes 1 to 3 of the film's setup repeat its profile and level. FF says that lengths before the
  // pieces have four bytes, which must agree with the Word in Add, and E1 that one setup follows.
  const std::string pictureSetup = Number(1, 1) + _setup[0].substr(1, 3) + "\xFF\xE1" +
                                   Number(2, _setup[0].size()) + _setup[0] + "\x01" +
                                   Number(2, _setup[1].size()) + _setup[1];
  const std::string picture =
      Box("avc1", Nothing(6) + Number(2, 1) + Nothing(16) + Number(2, size_t(_width)) +
                      Number(2, size_t(_height)) + Word(0x480000) + Word(0x480000) + Word(0) + Number(2, 1) +
                      Nothing(32) + Number(2, 24) + "\xFF\xFF" + Box("avcC", pictureSetup));
  // Low complexity, 44100 samples a second, one channel.
  const std::string decoder =
      Entry(4, "\x40\x15" + Nothing(3) + Word(64'000) + Word(64'000) + Entry(5, "\x12\x08"));
  // The rate has 16 bits before the point, so it must stay below 65536. The decoder's bytes above
  // are fixed to 44100 and one channel: a clip of another rate needs others there.
  const std::string voice = Box(
      "mp4a", Nothing(6) + Number(2, 1) + Nothing(8) + Number(2, 1) + Number(2, 16) + Word(0) +
                  Word(uint64_t(sound.rate) << 16) +
                  Box("esds", Word(0) + Entry(3, Number(2, 1) + Nothing(1) + decoder + Entry(6, "\x02"))));

  std::string wholes = Word(0) + Word(_whole.size());
  for (const size_t number : _whole) wholes += Word(number);

  // Refers to its track without owning it. A second has perSecond units and each entry lasts each
  // of them: 25 and 1 for pictures, 44100 and 1024 for sound. A width of 0 marks the sound.
  struct Kind {
    const Track& track;
    std::string name, head, entry, more;
    size_t perSecond, each, width, height;
  };
  const Kind kinds[] = {
      {_pictures, "vide", Box("vmhd", Word(1) + Nothing(8)), picture, Box("stss", wholes), size_t(_rate), 1,
       size_t(_width), size_t(_height)},
      {heard, "soun", Box("smhd", Nothing(8)), voice, "", size_t(sound.rate), atOnce, 0, 0}};
  const std::string kind = Box("ftyp", "isom" + Word(512) + "isomavc1mp41");
  // Describes both tracks, given where the bytes of the first begin in the file. Each track is one
  // single chunk, so one place is enough for it.
  const auto describe = [&](size_t start) {
    std::string film = Box("mvhd", Nothing(12) + Word(1000) + Word(length) + Word(0x10000) +
                                       Number(2, 0x100) + Nothing(10) + straight + Nothing(24) + Word(3));
    // Tracks count from 1; the 3 that ends mvhd is the next free number and grows with another
    // track.
    size_t id = 1;
    for (const Kind& one : kinds) {
      const size_t count = one.track.sizes.size();
      const std::string tables = Box("stsd", Word(0) + Word(1) + one.entry) +
                                 Box("stts", Times(count, one.each)) + one.more +
                                 Box("stsc", Word(0) + Word(1) + Word(1) + Word(count) + Word(1)) +
                                 Sizes(one.track.sizes) + Box("stco", Word(0) + Word(1) + Word(start));
      const std::string media =
          Box("mdhd",
              Nothing(12) + Word(one.perSecond) + Word(count * one.each) + Number(2, 0x55C4) + Nothing(2)) +
          Box("hdlr", Nothing(8) + one.name + Nothing(13)) +
          Box("minf", one.head + Box("dinf", Box("dref", Word(0) + Word(1) + Box("url ", Word(1)))) +
                          Box("stbl", tables));
      // Volume is set for the sound alone. The length is in milliseconds here, while mdhd has it
      // in the track's own units.
      film += Box("trak", Box("tkhd", Word(3) + Nothing(8) + Word(id++) + Word(0) + Word(length) +
                                          Nothing(12) + Number(2, one.width ? 0 : 0x100) + Nothing(2) +
                                          straight + Word(one.width << 16) + Word(one.height << 16)) +
                              Box("mdia", media));
      // The next track begins where this one ends, so kinds must have the order in which the data
      // is joined below.
      start += one.track.samples.size();
    }
    return Box("moov", film);
  };
  // The description holds places that depend on its own size. As a place always takes four bytes,
  // one made with 0 has the right size already; 8 more are the head of mdat.
  const size_t start = kind.size() + describe(0).size() + 8;
  return kind + describe(start) + Box("mdat", _pictures.samples + heard.samples);
}
