#include "Park.h"

namespace backend::park {

int WantedItem(Call&) { return 0; }
Json::Array DescribeTasks(Call&) { return {}; }
int Reach(Call&, std::string_view, int) { return 0; }

}  // namespace backend::park
