#pragma once

namespace sarvik {

class PositionedTab;

// Lets the user write another label where the tab shows it. Enter or a press elsewhere gives it to the tab's
// item, Escape and an empty text leave the old one.
void editTabLabel(PositionedTab& tab);

}  // namespace sarvik
