#pragma once

#include "toolkit/component.h"

namespace sarvik {

// Draws one part of another component by that component's styles: a button's ground, a container's frame.
// Styles hold the class; the host gives it a size and, as its name, what it stands for: "upSkin",
// "selectedOverSkin".
class Skin : public Component {
  KV_OBJECT(Skin)
};

}  // namespace sarvik
