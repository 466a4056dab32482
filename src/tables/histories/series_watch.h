#pragma once

#include "live/values/value_series.h"

namespace sarvik {

// Follows a list of series for a table: the list, each one's samples and each one's names.
class SeriesWatch : public Object {
 public:
  struct Reactions {
    std::function<void()> dataChanged;
    std::function<void(int index)> renamed;  // a display name was given; "" became the full name
  };

  explicit SeriesWatch(Reactions reactions) : reactions_(std::move(reactions)) {}

  ObservableList* list() const { return list_; }
  void setList(ObservableList* list);
  void move(int from, int to);  // a series; nothing for places outside

 private:
  void followSeries();
  void listChanged(CollectionEvent& event);
  void memberChanged(const PropertyChangeEvent& change);
  void samplesChanged(CollectionEvent& event);
  void changed() { reactions_.dataChanged(); }

  const Reactions reactions_;
  Ref<ObservableList> list_;
  std::vector<WeakRef<Object>> followed_;  // lists of samples, and definitions
};

}  // namespace sarvik
