#pragma once

#include <deque>
#include <iosfwd>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Commands.h"
#include "Paths.h"
#include "Players.h"
#include "Server.h"
#include "Switches.h"
#include "slots/Round.h"
#include "slots/Slot.h"

namespace backend {

// The server's side of the game: reads packs of commands, carries them out and decides every spin. How packs
// travel is no matter here.
class Game {
 public:
  explicit Game(const Options& options);

  struct Reply {
    std::string body;
    Trouble trouble = {};
  };
  Reply Answer(std::string_view pack, const std::string& session);
  Page Answer(const Paths::Path& path, Visit visit, const std::string& session);
  void Switch(std::string_view line);
  const Switches& GetSwitches() const { return _switches; }
  const std::set<std::string>& Asked() const { return _asked; }

  // For the commands.
  const Slot& GetSlot(std::string_view name) const;
  // What a tester asked of this slot's next spin.
  Wish TakeWish(const Slot& slot, bool free);
  Json::Object ProfileOf(const Player& player) const;
  Player CreatePlayer(std::string_view device);
  std::string MakeSecret();
  // Ends with a mark of the device: an old one tells whether the account is on another device now.
  std::string MakeSession(const Player& player);

  Players players;
  Journal orders;     // all that was ever paid, by its token
  Journal tokens;     // which the social networks have given, by "vk/11"
  const Json people;  // in the social networks, by network
  std::map<std::string, Slot, std::less<>> slots;
  Random random;
  const std::string clientKey, paymentKey;
  const bool hasCalendar;
  const Project project;
  const bool hasTesters;
  const std::string openSlot;
  const std::string bundles;  // the folder of what clients download
  std::string url;            // of this server, for pictures

 private:
  struct Setting {
    std::string path;
    std::string value;
  };

  Json AnswerAll(const Json& pack, const std::string& session);
  Json::Object AnswerOne(const Json& command, Moment now, const std::string& uid);
  Json::Object CarryOut(const Json& command, Moment now, const std::string& uid);
  const Json::Object& FixedAnswerTo(const std::string& command) const;
  // Whose session it is; an empty text when the pack needs none. Refuses the pack otherwise.
  std::string CheckSession(const Json& pack, const std::string& session) const;
  std::optional<Player> FindInSession(const std::string& session) const;
  void RefuseWhatIsTooLate(const Json& pack, const std::string& session);
  void CarryOutWhatWasHeldUp(Moment now);
  Trouble TroubleOf(std::string_view command) const;
  void SetAnswer(const std::string& command, Json answer);
  void Set(const Setting& setting);
  void WishFor(const std::string& slot, std::istream& words);

  // What changed a player lately. The network may bring a command twice: it is carried out once, and both get
  // the answer.
  struct Done {
    std::string id;
    Json::Object answer;
  };
  std::deque<Done> _done;

  // The command that came last, by the client's count, and when it was sent.
  struct Last {
    std::string session;
    int64_t id = 0;
    Moment sent = 0;
  };
  std::map<std::string, Last, std::less<>> _last;  // by player

  struct HeldUp {
    Moment until;
    Json pack;
    std::string session;
  };
  std::vector<HeldUp> _heldUp;  // packs that a switch lets come late

  const bool _isRepeatable;  // secrets, too: only tests know the seed

  Json _answers;  // the replies that no rules decide, by command
  Switches _switches;
  std::set<std::string> _asked;                                  // the commands that have come
  std::map<std::string, std::deque<Wish>, std::less<>> _wishes;  // by slot
  Moment _now = 0;
  std::string _playing;                 // the player of the last session command
  std::vector<Setting> _firstSettings;  // made before there was a player
};

}  // namespace backend
