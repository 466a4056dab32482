#pragma once

namespace sarvik {

class Component;
class PositionedTabBar;

// Opens a list of all tabs beside the anchor; the chosen one becomes the selected one.
void openTabList(PositionedTabBar& bar, Component& anchor);

}  // namespace sarvik
