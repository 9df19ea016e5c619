/*
 * Sends each sound to its channel and keeps the balance between the channels. The static shortcuts
 * look up the player of the current world; those for long sounds fill a descriptor and pass
 * through Start to the member Play, which sets the volume, begins or queues the clip and lets the
 * channel fade in. Quieting is shared state: one list of muted channels and one condition, which
 * OnUpdate asks until it fails and the channels may be loud again.
 */
#include "AudioPlayer.h"

#include <algorithm>

#include "engine/World.h"

namespace ui {

using namespace engine;

REGISTER(AudioPlayer)

static const PerWorld<Ref<AudioPlayer>> player;

AudioPlayer& AudioPlayer::Create(const AudioChannelsSettings& settings) {
  World& world = World::Current();
  SceneObject& object = world.Root().AddChild("[AudioPlayer]");
  world.scenes.Keep(object);
  *player = &object.Add<AudioPlayer>([&](AudioPlayer& made) { made._settings = settings; });
  return **player;
}

AudioPlayer* AudioPlayer::GetPlayerInstance() { return player->Get(); }

// The enum's value is the index, so the values have to run from 0 without gaps. Each channel gets
// an audio source of its own, and once made it stays where it is, which lets others hold pointers
// to it.
Channel& AudioPlayer::GetChannel(Channels channel) {
  auto& found = _channels.at(size_t(channel));
  if (!found) found = std::make_unique<Channel>(Owner().Add<AudioSource>(), _settings);
  return *found;
}

void AudioPlayer::PlayOneShot(const Clip& clip, Channels channel) {
  if (auto* player = GetPlayerInstance(); player && clip) player->GetChannel(channel).PlayOneShot(*clip);
}

void AudioPlayer::PlayOneShotAfterDelay(Clip clip, double delay) {
  // Clip and delay are parameters because a coroutine keeps copies of those. Captures would be
  // gone with the lambda, long before the delay is over.
  const auto play = [](Clip clip, double delay) static->Task<> {
    co_await Seconds(delay);
    PlayOneShot(clip);
  };
  if (auto* player = GetPlayerInstance()) player->Run(play(std::move(clip), delay));
}

void AudioPlayer::Play(Clip clip, Channels channel, bool muteOtherChannels, float volume) {
  Start({.clip = std::move(clip),
         .channel = channel,
         .muteOtherChannelsWhilePlaying = muteOtherChannels,
         .volume = volume});
}

void AudioPlayer::PlayLooped(Clip clip, Channels channel, bool muteOtherChannels, float volume) {
  Start({.clip = std::move(clip),
         .channel = channel,
         .looped = true,
         .muteOtherChannelsWhilePlaying = muteOtherChannels,
         .volume = volume});
}

void AudioPlayer::PlayWitoutFadeIn(Clip clip, Channels channel, bool muteOtherChannels, float volume) {
  Start({.clip = std::move(clip),
         .channel = channel,
         .muteOtherChannelsWhilePlaying = muteOtherChannels,
         .fadeInDuration = 0,
         .volume = volume});
}

void AudioPlayer::Start(AudioDescriptor sound) {
  if (auto* player = GetPlayerInstance()) player->Play(sound);
}

void AudioPlayer::FadeOutAndStop(Channels channel) {
  if (auto* player = GetPlayerInstance())
    player->GetChannel(channel).FadeOutAndStop(player->_settings.defaultFadeTime);
}

void AudioPlayer::MuteChanel(Channels channel) {
  if (auto* player = GetPlayerInstance()) player->GetChannel(channel).SetFullMute(true);
}

void AudioPlayer::UnmuteChanel(Channels channel) {
  if (auto* player = GetPlayerInstance()) player->GetChannel(channel).SetFullMute(false);
}

void AudioPlayer::PlayReelStop() {
  if (auto* player = GetPlayerInstance()) player->_slotAudioPlayer.PlayReelStop();
}

void AudioPlayer::Play(const AudioDescriptor& sound) {
  Channel& channel = GetChannel(sound.channel);
  const float fadeIn = sound.fadeInDuration.value_or(_settings.defaultFadeTime);
  // StopMusic gets no descriptor, so the fade of the latest music is remembered for it.
  if (sound.channel == Channels::Music)
    _lastSpinMusicFadeOut = sound.fadeOutDuration.value_or(_settings.defaultFadeTime);
  channel.SetVolume(sound.volume == defaultVolume ? _settings.volume : sound.volume);
  // May run much later, when a queued sound gets its turn, hence the copy of the descriptor. A
  // clip without a saved position starts at 0, the value the map makes for a new name.
  const auto begun = [this, &channel, sound] {
    if (sound.saveProgress && sound.clip) channel.Source().SetPosition(_positions[sound.clip->name]);
    Fire(sound.onPlay);
  };
  if (channel.IsPlaying() && sound.ignoreIfChannelBusy) {
    channel.PlayNext(sound.clip, sound.looped, begun);
    channel.Unmute(fadeIn);
    return;
  }
  // A loop that already plays isn't begun again, keeps its position and doesn't fire onPlay. The
  // Unmute below still brings it back if it was fading out.
  if (!sound.looped || !channel.IsLooping(sound.clip)) {
    channel.Play(sound.clip, sound.looped);
    begun();
  }
  channel.Unmute(fadeIn);
  if (sound.muteOtherChannelsWhilePlaying) MuteOtherChannelsWhileMainPlayed(sound.channel);
}

void AudioPlayer::Stop(const AudioDescriptor& sound) {
  Channel& channel = GetChannel(sound.channel);
  const AudioSource& source = channel.Source();
  // Saved before the fade: music stopped at 3 seconds with a fade of 0.2 goes on from 3, not 3.2.
  // The name is that of the clip on the source, whatever the descriptor holds.
  if (sound.saveProgress && source.clip) _positions[source.clip->name] = source.Position();
  channel.FadeOutAndStop(sound.fadeOutDuration.value_or(_settings.defaultFadeTime));
}

void AudioPlayer::StopMusic() { GetChannel(Channels::Music).FadeOutAndPause(_lastSpinMusicFadeOut); }

void AudioPlayer::StopAllSounds() {
  for (const auto& channel : _channels)
    if (channel) channel->Stop();
}

void AudioPlayer::MuteOtherChannelsWhileMainPlayed(Channels main) {
  MuteOtherChannelsForAwhile(main, [&channel = GetChannel(main)] { return channel.IsPlaying(); });
}

void AudioPlayer::MuteOtherChannelsForAwhile(Channels main, double seconds) {
  MuteOtherChannelsForAwhile(
      main, [this, end = GetWorld().Now().real + seconds] { return GetWorld().Now().real < end; });
}

// There is one condition for all, so the latest call replaces that of the one before, while
// channels that are already quiet stay so. If the main channel is itself among them, it is
// released first.
void AudioPlayer::MuteOtherChannelsForAwhile(Channels main, std::function<bool()> keepMute) {
  Channel& heard = GetChannel(main);
  _keepMute = std::move(keepMute);
  if (std::erase(_mutedChannels, &heard) > 0) heard.Unmute(_settings.defaultFadeTime);
  for (const auto& channel : _channels) {
    if (!channel || channel.get() == &heard || !channel->IsPlaying()) continue;
    if (std::ranges::find(_mutedChannels, channel.get()) != _mutedChannels.end()) continue;
    _mutedChannels.push_back(channel.get());
    // A channel in the middle of a fade is listed but not muted, as that fade may be the one that
    // stops it.
    if (!channel->IsFading()) channel->Mute(_settings.defaultFadeTime);
  }
}

void AudioPlayer::OnUpdate() {
  for (const auto& channel : _channels)
    if (channel) channel->Update();
  // The list is checked first because _keepMute is empty until the first muting, and calling an
  // empty std::function throws.
  if (_mutedChannels.empty() || _keepMute()) return;
  std::erase_if(_mutedChannels, [this](Channel* channel) {
    if (channel->IsFading()) return false;  // it may be about to stop
    // What has stopped meanwhile just leaves the list, with no Unmute.
    if (channel->IsPlaying()) channel->Unmute(_settings.defaultFadeTime);
    return true;
  });
}

}  // namespace ui
