/*
 * Turns the command line into Options, or throws std::invalid_argument with a text for the user.
 * One pass over the arguments sets the flags and stores all values as text. Checks that involve
 * several options come after it, so the order in which they are given doesn't matter. Platform,
 * seed and delay stay text until then and are converted at the end.
 */
#include "Options.h"

#include <algorithm>
#include <array>
#include <map>
#include <stdexcept>
#include <string_view>

#include "engine/Scalar.h"

namespace game {

// Nothing ties this text to the names in Read: an option added there has to be added here, too.
const char* const Options::usage = R"(./play [OPTION...]
  --script FILE     plays the game by a script (see tests/play); ends with 0 if every line held
  --project NAME    plays cobbleton or duskwater in place of velmora
  --headless        without a window, as fast as the machine allows
  --seed N          repeats a run
  --delay SECONDS   plays on a slow line: each answer of the game's own server comes so late
  --platform NAME   runs as on android (unless said), iphone, web or desktop
  --language NAME   speaks en, unless the device says otherwise, or ru
  --folder PATH     keeps the player's files there
  --scene NAME      starts in another scene, also in a slot that the player hasn't got yet
  --server URL      asks another server
  --tester          has the testers' menu (four fingers or `), and lets them change their days
  --offline NAME,...  plays features, or all, for testers without the server; nothing of the run is kept
  --show CLASS      opens a window, or any other component alone; nothing of the run is kept
)";

Options Options::Read(int count, char** arguments) {
  Options options;
  std::string seed, delay, platform = "android";
  // Maps the name of each option that takes a value to the string that it fills. An option given
  // twice keeps its last value.
  const std::map<std::string_view, std::string*> texts{
      {"--script", &options.script},   {"--seed", &seed},
      {"--platform", &platform},       {"--folder", &options.folder},
      {"--scene", &options.scene},     {"--server", &options.server},
      {"--show", &options.show},       {"--language", &options.language},
      {"--project", &options.project}, {"--offline", &options.offline},
      {"--delay", &delay}};
  // Starts at 1, as arguments[0] is the program. An option with a value moves i once more: with
  // `--seed 5`, count is 3 and i goes from 1 to 2 to read the value. With `--seed` alone, i
  // reaches count, and the error comes before anything is read past the end.
  for (int i = 1; i < count; ++i) {
    const std::string_view name = arguments[i];
    const auto text = texts.find(name);
    // The flags are compared first, because they are not in the table and would be refused as
    // unknown.
    if (name == "--headless")
      options.headless = true;
    else if (name == "--tester")
      options.isTester = true;
    else if (text == texts.end())
      throw std::invalid_argument("There is no option " + std::string(name) + "; --help tells them all");
    else if (++i == count)
      throw std::invalid_argument(std::string(name) + " needs a value");
    else
      *text->second = arguments[i];
  }
  if (!options.offline.empty() && !options.isTester)
    throw std::invalid_argument("--offline is for testers: add --tester");
  // The default scene, Start, doesn't begin with Test and needs no tester.
  if (options.scene.starts_with("Test") && !options.isTester)
    throw std::invalid_argument(options.scene + " is for testers: add --tester");
  const std::map<std::string_view, engine::Platform> platforms{{"android", engine::Platform::Android},
                                                               {"iphone", engine::Platform::IPhone},
                                                               {"web", engine::Platform::Web},
                                                               {"desktop", engine::Platform::Desktop}};
  // Checked before at(), whose own exception wouldn't name the platform.
  if (!platforms.contains(platform)) throw std::invalid_argument("There is no platform " + platform);
  options.platform = platforms.at(platform);
  constexpr std::array<std::string_view, 3> projects{"velmora", "cobbleton", "duskwater"};
  if (!std::ranges::count(projects, options.project))
    throw std::invalid_argument("There is no project " + options.project);
  // An empty text leaves the seed unset. A seed of 0 counts as given, since the optional is asked
  // whether it holds a value, not which.
  if (!seed.empty()) {
    const auto number = engine::ToInteger(seed);
    if (!number) throw std::invalid_argument("--seed needs a number");
    options.seed = uint64_t(*number);
  }
  if (!delay.empty()) {
    const auto seconds = engine::ToNumber(delay);
    if (!seconds) throw std::invalid_argument("--delay needs a number");
    options.delay = *seconds;
  }
  // Comes last, as it depends on values read above: `--seed 7` makes it false, while `--headless`
  // alone leaves it true.
  options.isPlayed = options.script.empty() && options.show.empty() && !options.seed;
  return options;
}

}  // namespace game
