#pragma once

#include "core/xml.h"

namespace sarvik {

// A snapping point of one widget of the palette that fits one of another.
class Link : public Object {
  KV_OBJECT(Link)
  KV_MEMBER(QString, widgetUid1, setWidgetUid1)
  KV_MEMBER(QString, widgetUid2, setWidgetUid2)
  KV_MEMBER(int, i1, setI1, 0)  // the index of the point on the first widget
  KV_MEMBER(int, i2, setI2, 0)
  KV_MEMBER(QString, type, setType, "left")  // the side: "left", "right", "top", "bottom"
  KV_MEMBER(Value, iconData, setIconData)    // a picture of the second widget

 public:
  void fromXML(const Xml* element);  // what it does not say stays
  Ref<Xml> toXML() const;
  const Ref<Link>& getMirrowLink();  // as seen from the second widget; the same object each time
  bool equal(const Link& other);     // the same widgets on the same sides, whatever the points

 private:
  Ref<Link> mirror_;
};

// The links of one widget.
struct WidgetLinksInfo {
  using Links = std::vector<Ref<Link>>;
  Links left, right, top, bottom;

  void addLink(const Ref<Link>& link);  // one of no known side is left out
  Links getAllLinks() const;
  bool hasLinks() const { return !getAllLinks().empty(); }
};

}  // namespace sarvik
