/*
 * Turns the server's choices into the data of a game that is played pick by pick.
 * CheckBonusGameData reads the lists of numbers, CreateDataProvider wraps them with the bet and
 * the spin's details, and AddExtra brings in the saved bet and state when a game goes on.
 */
#include "BonusGameChooser.h"

#include "framework/values/Errors.h"

namespace slot_machine {

ChooseBonusDataProvider::ChooseBonusDataProvider(int64_t bet, BonusData data, const app::SpinInfo& info)
    : _slotName(info.machine->Name()),
      _user(info.parameters ? info.parameters->GetUserProfile() : nullptr),
      _bet(bet),
      _parameters(info.parameters),
      _data(std::move(data)) {}

BaseBonusGameChooser::BonusData BonusGameChooser::CheckBonusGameData(const framework::JsonObject& extra) {
  BonusData data;
  // [[1,2],[3]] gives two lists, while [1] throws, as its entry is no array.
  for (const framework::Json& numbers : extra.GetArray(BonusGameField())) {
    if (!numbers.AsArray()) throw framework::FormatError("Bad data.");
    auto& list = data.emplace_back();
    for (int i = 0; i < numbers.AsArray().Count(); ++i) list.push_back(numbers.AsArray().GetInt64(i));
  }
  return data;
}

BonusGame::DataProvider BonusGameChooser::CreateDataProvider(int64_t bet, BonusData data,
                                                             const app::SpinInfo& info) {
  return std::make_shared<ChooseBonusDataProvider>(bet, std::move(data), info);
}

void BonusGameChooser::AddExtra(const app::SlotState* slotState, IBonusGameDataProvider& dataProvider) {
  // Without the theme's key the provider keeps the bet it was made with.
  if (!app::ExtraContainerExtension::ContainsField(slotState, LastBetField())) return;
  // Throws std::bad_cast if a theme's CreateDataProvider makes another type of provider.
  auto& provider = dynamic_cast<ChooseBonusDataProvider&>(dataProvider);
  provider.SetBet(slotState->extra.GetInt64(LastBetField()));
  provider.SetExtra(slotState->extra);
}

BonusGame::DataProvider RawBonusGameChooser::CreateDataProvider(int64_t bet, BonusData data,
                                                                const app::SpinInfo& info) {
  auto provider = std::make_shared<ChooseBonusDataProvider>(bet, std::move(data), info);
  provider->SetExtra(info.spin->extra.GetObject(BonusGameField()));
  return provider;
}

}  // namespace slot_machine
