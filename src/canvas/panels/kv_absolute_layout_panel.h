#pragma once

#include "dashboard/contracts/iauto_size.h"
#include "kvml/creation_policy.h"
#include "toolkit/controls/containers/panel.h"

namespace sarvik {

// Holds the components of a dashboard's canvas, or of a group. Its `layout` is "absolute", "vertical",
// "horizontal", "tile" (column by column), "htile" (row by row) or "flow".
class KvAbsoluteLayoutPanel : public Panel, public IAutoSize, public IKVMLShouldSerializeChildren {
  KV_OBJECT(KvAbsoluteLayoutPanel)
  KV_MEMBER(bool, scrollAlways, setScrollAlways, false)  // also to a child that is in view
  KV_MEMBER(QString, scrollHorizontalAlign, setScrollHorizontalAlign, "center")
  KV_MEMBER(QString, scrollVerticalAlign, setScrollVerticalAlign, "middle")
  KV_MEMBER(int, scrollAnimationDuration, setScrollAnimationDuration, 1000)          // milliseconds
  KV_MEMBER_THEN(bool, hideScrollBars, setHideScrollBars, invalidateDisplay, false)  // they go on working

 public:
  KvAbsoluteLayoutPanel();

  void setArrangement(const QString& arrangement) override;
  // "on" waits until the panel has been laid out once.
  void setHorizontalScrollPolicy(const QString& policy) override;
  void setVerticalScrollPolicy(const QString& policy) override;

  int selectedIndex() const { return selectedIndex_; }
  void setSelectedIndex(int index);  // each write brings that child into view
  void ensureChildVisible(int index);

  void doAutoSize() override;  // to the union of the children that stand free
  bool resizeEnabled() const override { return numChildren() > 0; }
  bool shouldSerializeChildren() const override;
  void hideBorderInViewMode(bool hidden);

 protected:
  void commitProperties() override;
  void measure() override;
  void validateDisplay() override;

 private:
  void commitWhenInitialized();

  int selectedIndex_ = 0;
  bool selectedIndexChanged_ = false;
  bool horizontalBarPending_ = false, verticalBarPending_ = false;
};

// What a child covers of its parent's content, however it is turned and scaled.
QRectF placedBounds(const Node& child);

}  // namespace sarvik
