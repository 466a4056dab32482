#pragma once

namespace sarvik {

class Container;

// What walks and searches need to know of the docked layout.

// A panel, or a divided box of panels.
class IDockHolder {
 public:
  virtual ~IDockHolder() = default;
  virtual void clearChildren() = 0;  // every tab below releases what it holds; none is removed
};

// A panel that the user can rearrange and select.
class IDockPanel {
 public:
  virtual ~IDockPanel() = default;
};

// The tabs inside such a panel.
class IDockTabs {
 public:
  virtual ~IDockTabs() = default;
};

// Stands in a panel for the container that is shown elsewhere. Documents and walks go through it.
class IDockPlaceholder {
 public:
  virtual ~IDockPlaceholder() = default;
  virtual Container* orign() const = 0;  // may be none
};

}  // namespace sarvik
