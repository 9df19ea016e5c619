#include "DwTasksWindow.h"

#include "engine/Event.h"

namespace sibling::canal {

void DwTasksWindow::Open(std::function<void()> onClosed) { engine::Fire(onClosed); }

}  // namespace sibling::canal
