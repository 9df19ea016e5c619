#pragma once

#include <set>

#include "Promos.h"
#include "app/features/EventPresenter.h"

namespace commerce {

// The offers for new players, which stand for some time. The lobby has a button for them.
class PromosWithTimerPresenter : public app::EventPresenter<std::vector<PromoData>> {
 public:
  explicit PromosWithTimerPresenter(engine::Ref<app::IServerConnection> connection);

  bool HasPromo() const;  // that the player can still buy
  bool WasBought(int id) const { return _bought.contains(id); }
  void OpenPromo(int id);
  bool InProgress() const { return _inProgress; }  // the server is asked right now

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;
  void OnStateReceived(const State& state) override;

 private:
  void MarkAsBought(const std::string& productId);

  engine::Ref<app::IServerConnection> _connection;
  std::set<int> _bought;
  bool _inProgress = false;
  engine::Connections _connections;
};

}  // namespace commerce
