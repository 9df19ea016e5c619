/*
 * Hands each request event to a list of listeners. The event methods go through Forward, which
 * calls the matching method on one entry after the other. Removal only empties an entry, so the
 * positions of a walk in progress stay valid, and Forward passes over what is empty.
 */
#include "RequestStateListener.h"

#include <algorithm>

#include "engine/World.h"

namespace framework {

// Duplicates aren't looked for: a listener added twice hears each event twice and takes two
// removals, as RemoveListener empties the first match only.
void RequestStateListenerContainer::AddListener(engine::Ref<IRequestStateListener> listener) {
  _stateListeners.push_back(std::move(listener));
}
void RequestStateListenerContainer::RemoveListener(const engine::Ref<IRequestStateListener>& listener) {
  if (const auto found = std::ranges::find(_stateListeners, listener); found != _stateListeners.end())
    *found = nullptr;  // the list may be walked over right now
}

// A listener that joins during a call hears it too. An error of a listener is nothing to the others, nor to
// the request.
template <class... Parameters, class... Args>
void RequestStateListenerContainer::Forward(void (IRequestStateListener::*call)(Parameters...),
                                            const Args&... args) {
  // Goes by index and reads the size each time, because a listener may add another and make the
  // vector move its storage, which would leave an iterator dangling.
  for (size_t i = 0; i < _stateListeners.size(); ++i)
    if (const auto listener = _stateListeners[i])
      engine::World::Current().Guard([&] { (listener.Get()->*call)(args...); });
}

void RequestStateListenerContainer::OnBeginRequest(const std::string& tag, const std::string& debugInfo) {
  Forward(&IRequestStateListener::OnBeginRequest, tag, debugInfo);
}
void RequestStateListenerContainer::OnRequestProgress(const std::string& tag, float progress) {
  Forward(&IRequestStateListener::OnRequestProgress, tag, progress);
}
void RequestStateListenerContainer::OnEndRequest(const std::string& tag, const std::string& error) {
  Forward(&IRequestStateListener::OnEndRequest, tag, error);
}
void RequestStateListenerContainer::OnWaitForInternet() {
  Forward(&IRequestStateListener::OnWaitForInternet);
}
void RequestStateListenerContainer::OnWaitForInternetStop() {
  Forward(&IRequestStateListener::OnWaitForInternetStop);
}
void RequestStateListenerContainer::OnFatalError(const std::string& error) {
  Forward(&IRequestStateListener::OnFatalError, error);
}

}  // namespace framework
