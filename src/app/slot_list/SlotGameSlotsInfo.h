#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Describe.h"
#include "engine/Ref.h"

namespace app {

// Where the game finds a slot machine that the server knows by its id.
struct SlotInfo {
  std::string slotId;
  std::string sceneName;
  std::string bundleName;
  std::string iconName;
  std::map<std::string, std::string> aditionalIcons;  // sprites by what they are for

  // Labels break it only where the settings have a "|".
  std::string SlotName() const;

  DESCRIBE(SlotInfo, (), slotId, sceneName, bundleName, iconName, aditionalIcons, _slotName)

 private:
  std::string _slotName;
};

// Settings: the catalogue of all slot machines that the client can show.
class SlotGameSlotsInfo : public engine::Object {
 public:
  static const SlotGameSlotsInfo& Current();  // without rows when there are no such settings

  // None for an unknown slot. Of two rows for one slot the later row counts.
  const SlotInfo* GetInfo(std::string_view slotId) const;
  const SlotInfo* GetInfoByScene(std::string_view sceneName) const;
  std::vector<std::string> GetKnownSlots() const;

  std::vector<SlotInfo> slotsInfo;
  DESCRIBE(SlotGameSlotsInfo, (), slotsInfo)
};

}  // namespace app
