#pragma once

#include <string>
#include <string_view>

namespace backend {

std::string Md5(std::string_view bytes);  // in lower-case hexadecimal digits

}  // namespace backend
