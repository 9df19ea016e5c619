/*
 * Reads the command line into one Options value and then goes one of two ways: it prints a
 * simulation and ends, or it starts the server, prints its address and sleeps until a signal ends
 * the process. Arguments are taken from left to right, and those with a value move the loop's own
 * index past it. A standard exception thrown on the way, by a bad argument or by the server's
 * start, ends in the handler around main(), as a message and a failing exit code.
 */
#include <signal.h>
#include <sys/prctl.h>
#include <unistd.h>

#include <charconv>
#include <cstdlib>
#include <exception>
#include <iostream>
#include <map>
#include <stdexcept>

#include "Server.h"
#include "slots/Simulation.h"

static constexpr const char* usage =
    R"(Answers the game's commands on this machine. Its first line is its address.
  --port N              a free one if 0 or left out
  --state FILE          keeps the players there
  --bundles DIR         serves the asset bundles of that folder
  --first-coins N       that new players have; 10000 if left out
  --seed N              makes every draw repeat
  --project NAME        whose features it has: velmora (unless said), cobbleton or duskwater
  --testers             lets players do what only testers may
  --open SLOT           opens it to everybody, whatever their level
  --calendar            is for play: events come and go by their days, and only testers send switches
  --delay SECONDS       is how slow the line is: no answer comes sooner
  --switch LINE         as in --switch "fail slot.spin 500"; may be repeated
  --client-key TEXT     proves that a new player comes from the game; its settings hold the same
  --parent PROCESS      ends when this program does, which has started it
  --simulate SLOT SPINS prints what the slot returns to its players, and ends
)";

int main(int argumentCount, char** arguments) try {
  backend::Options options;
  std::string slot;
  int64_t spins = 0;
  const std::map<std::string_view, std::string*> texts{{"--state", &options.state},
                                                       {"--bundles", &options.bundles},
                                                       {"--client-key", &options.clientKey},
                                                       {"--open", &options.openSlot}};
  for (int i = 1; i < argumentCount; ++i) {
    const std::string_view name = arguments[i];
    // Moves the loop's index, so that the value isn't read as an option in the next turn.
    const auto next = [&] {
      if (i + 1 == argumentCount) throw std::invalid_argument(std::string(name) + " needs a value");
      return std::string(arguments[++i]);
    };
    // The argument gives only the type to read: with uint16_t, 70000 is out of range and refused.
    // Reading must end at the text's closing zero, so "80x" is refused too.
    const auto nextNumber = [&](auto number) {
      const std::string text = next();
      const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
      if (error == std::errc() && *end == 0) return number;
      throw std::invalid_argument(std::string(name) + " needs a number, not " + text);
    };
    if (const auto text = texts.find(name); text != texts.end()) {
      *text->second = next();
    } else if (name == "--port") {
      options.port = nextNumber(uint16_t());
    } else if (name == "--first-coins") {
      options.firstCoins = nextNumber(int64_t());
    } else if (name == "--seed") {
      options.seed = nextNumber(uint64_t());
    } else if (name == "--delay") {
      options.delay = nextNumber(double());
    } else if (name == "--calendar") {
      options.hasCalendar = true;
    } else if (name == "--project") {
      options.project = backend::ReadProject(next());
    } else if (name == "--testers") {
      options.hasTesters = true;
    } else if (name == "--switch") {
      options.switches.push_back(next());
    } else if (name == "--parent") {
      // The signal is asked for before the parent is checked: the other way round, a parent that
      // ended between the two steps would go unnoticed.
      prctl(PR_SET_PDEATHSIG, SIGTERM);
      if (getppid() != nextNumber(pid_t())) return EXIT_SUCCESS;  // it was killed before this line
      for (const int fromTerminal : {SIGINT, SIGHUP}) signal(fromTerminal, SIG_IGN);  // the parent hears them
    } else if (name == "--simulate") {
      slot = next();
      spins = nextNumber(int64_t());
    } else {
      std::cerr << usage;
      return EXIT_FAILURE;
    }
  }
  // After the loop, so that options behind --simulate count as well.
  if (!slot.empty()) {
    std::cout << backend::Simulate(options, slot, spins);
    return EXIT_SUCCESS;
  }
  const backend::Server server(options);
  // Flushed, as a pipe would otherwise leave the line in the buffer while this program sleeps.
  std::cout << server.Url() << std::endl;
  while (true) pause();
} catch (const std::exception& error) {
  std::cerr << error.what() << "\n";
  return EXIT_FAILURE;
}
