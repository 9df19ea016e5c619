/*
 * Turns voices and their notes into 16-bit samples. CountSamples finds out how long the whole
 * lasts and refuses what is too long before Play makes its buffer. AddNote then adds each note to
 * that buffer as floats, the wave of Form shaped by Loudness. Play scales the sum once at the end
 * by its loudest sample, so notes may add up beyond 1 on the way without being cut off.
 */
#include "Synthesizer.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <stdexcept>

namespace engine {

REGISTER(Synthesizer)

std::optional<Pitch> Pitch::FromText(std::string_view text) {
  if (const auto hertz = ToNumber(std::string(text))) return Pitch{float(*hertz)};
  static constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7};  // of A to G above C
  if (text.size() < 2 || text[0] < 'A' || text[0] > 'G') return {};
  int step = steps[text[0] - 'A'];
  text.remove_prefix(1);
  if (text.starts_with('#')) ++step;
  if (text.starts_with('b')) --step;
  if (text.starts_with('#') || text.starts_with('b')) text.remove_prefix(1);
  // The octave is a single character, so neither "C" nor "C10" is a pitch.
  const auto octave = text.size() == 1 ? ToInteger(std::string(text)) : std::nullopt;
  if (!octave) return {};
  // Counted in twelfths of an octave from A4: "C5" is 440 * 2^(-9/12 + 1), about 523 hertz, and
  // "F#4" 440 * 2^(-3/12), about 370.
  return Pitch{440 * std::exp2(float(step - 9) / 12 + float(*octave - 4))};
}

namespace {

// One wave, from -1 to 1, by how far the note has got through it.
float Form(Synthesizer::Wave wave, float phase) {
  switch (wave) {
    case Synthesizer::Wave::Triangle:
      return 1 - 4 * std::abs(phase - 0.5f);
    case Synthesizer::Wave::Square:
      return phase < 0.5f ? 0.6f : -0.6f;
    case Synthesizer::Wave::Saw:
      return 0.7f * (2 * phase - 1);
    default:
      return std::sin(phase * 2 * std::numbers::pi_v<float>);
  }
}

// A note dies away as a string does; the ends are smooth, or they would click.
float Loudness(const Synthesizer::Voice& voice, const Synthesizer::Note& note, float time) {
  // The least attack of a millisecond also prevents a division by zero.
  const float rise = std::min(1.f, time / std::max(voice.attack, 0.001f));
  const float left = note.length + voice.release - time;
  const float fall = time < note.length ? 1 : left / voice.release;
  // Halfway through its release a note is at 0.5 * 0.5, a quarter of its loudness.
  return note.volume * voice.volume * rise * fall * fall * std::min(1.f, left / 0.002f);
}

void AddNote(std::vector<float>& sound, const Synthesizer::Voice& voice, const Synthesizer::Note& note,
             float start) {
  constexpr float rate = Synthesizer::rate;
  // With its default seed, so that the same notes give the same noise each time.
  std::minstd_rand random;
  const auto noise = [&] { return float(random()) * 2 / float(std::minstd_rand::max()) - 1; };
  const float seconds = note.length + voice.release;
  const float from = std::max(1.f, note.pitch.hertz),
              to = note.slideTo ? std::max(1.f, note.slideTo->hertz) : from;
  // A constant factor makes the slide even to the ear: from 440 to 880 hertz it is at about 622
  // halfway, not at 660.
  const double slide = std::pow(double(to / from), 1 / double(seconds * rate));  // of a sample to the next
  const auto first = size_t(std::max(0.f, start) * rate);
  double hertz = from;
  float phase = 0, dull = 0;
  for (size_t i = 0; float(i) < seconds * rate; ++i, hertz *= slide) {
    const float step = float(hertz) / rate;
    phase += step;
    phase -= std::floor(phase);
    // Noise follows each random value by a share that grows with the pitch, so low notes sound
    // duller. The limit of 1 keeps it from overshooting.
    if (voice.wave == Synthesizer::Wave::Noise)
      dull += (noise() - dull) * std::min(1.f, step * 2 * std::numbers::pi_v<float>);
    const float wave = voice.wave == Synthesizer::Wave::Noise ? dull : Form(voice.wave, phase);
    sound[(first + i) % sound.size()] += wave * Loudness(voice, note, float(i) / rate);
  }
}

template <class Visit>
void ForEachNote(const std::vector<Synthesizer::Voice>& voices, const Visit& visit) {
  for (const auto& voice : voices)
    for (int round = 0; round < voice.repeat; ++round)
      for (const auto& note : voice.notes) visit(voice, note, note.start + float(round) * voice.every);
}

}  // namespace

size_t Synthesizer::CountSamples() const {
  float end = length;
  if (length == 0)
    ForEachNote(voices, [&](const Voice& voice, const Note& note, float start) {
      end = std::max(end, start + note.length + voice.release);
    });
  // Put this way round, the condition also refuses a length that is NaN.
  if (!(end >= 0 && end < 600)) throw std::invalid_argument("Notes can't last longer than ten minutes");
  // Never 0, because AddNote takes a remainder by the size.
  return std::max(1ul, size_t(std::lround(end * rate)));
}

std::vector<int16_t> Synthesizer::Play() const {
  std::vector<float> sound(CountSamples());
  ForEachNote(voices,
              [&](const Voice& voice, const Note& note, float start) { AddNote(sound, voice, note, start); });

  float loudest = 0;
  for (const float sample : sound) loudest = std::max(loudest, std::abs(sample));
  // A peak of 2 at volume 1 gives a gain of 0.5, while a peak of 0.5 isn't raised. In silence 1 /
  // 0 is infinite, and the volume is taken.
  const float gain = std::min(volume / std::max(loudest, 1.f), 1 / loudest);  // never beyond full scale
  std::vector<int16_t> samples;
  samples.reserve(sound.size());
  for (const float sample : sound) samples.push_back(int16_t(sample * gain * 32767));
  return samples;
}

}  // namespace engine
