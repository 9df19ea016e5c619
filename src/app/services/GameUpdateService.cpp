/*
 * Asks once, while the services start, whether there is news of an update, and keeps the answer in
 * the service. The service is made in either case; after a failure its peaceOfNews is null.
 */
#include "GameUpdateService.h"

#include "ISlotGameInterface.h"
#include "ServiceInitializer.h"
#include "app/features/NewsCommands.h"
#include "engine/Answer.h"

namespace app {

// A question without an answer counts as no news.
static const ServiceInitializer gameUpdateInitializer(
    ServiceProvider::gameUpdate, Needs(ServiceProvider::slotGameInterface),
    [](engine::Ref<ISlotGameInterface> game) static->engine::Task<std::shared_ptr<GameUpdateService>> {
      const engine::Answer<NewsItem::Link> answer;
      game->Get<IGetGameUpdate>().GetGameUpdate(answer.Success(), answer.Failure());
      co_return std::make_shared<GameUpdateService>((co_await answer).value_or(nullptr));
    });

}  // namespace app
