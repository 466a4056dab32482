#pragma once

#include "toolkit/component.h"

namespace sarvik {

// The program's own pictures. They are drawn, and so sharp at any size.
enum class Picture : uint8_t { Sarvik, Warning, Information, Save, Update, Cancel };

Ref<Component> makeIcon(Picture picture, double side);
Value iconFactory(Picture picture, double side);  // for styles and members that name an icon

}  // namespace sarvik
