/*
 * Reads and writes the links between palette widgets, compares them from either end and sorts them
 * by side. Writing omits empty uids, zero indexes and the side "left", while reading changes only
 * what the element states, so a newly made Link gets the omitted defaults back. The picture in
 * iconData is not written.
 */
#include "dashboard/palette/link.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Link, Object, "");

void Link::fromXML(const Xml* element) {
  if (!element) return;
  // Nine digits at most keep the number within an int: 999999999 fits, where a longer text might
  // not. Text that does not begin with a number gives 0.
  auto index = [](const QString& text) { return std::atoi(text.left(9).toLatin1().constData()); };
  if (const QString text = element->attribute("uid1"); !text.isEmpty()) setWidgetUid1(text);
  if (const QString text = element->attribute("i1"); !text.isEmpty()) setI1(index(text));
  if (const QString text = element->attribute("uid2"); !text.isEmpty()) setWidgetUid2(text);
  if (const QString text = element->attribute("i2"); !text.isEmpty()) setI2(index(text));
  if (const QString text = element->attribute("type"); !text.isEmpty()) setType(text);
}

Ref<Xml> Link::toXML() const {
  auto element = make<Xml>(QStringLiteral("link"));
  if (!widgetUid1_.isEmpty()) element->setAttribute("uid1", widgetUid1_);
  if (i1_ != 0) element->setAttribute("i1", QString::number(i1_));
  if (!widgetUid2_.isEmpty()) element->setAttribute("uid2", widgetUid2_);
  if (i2_ != 0) element->setAttribute("i2", QString::number(i2_));
  if (type_ != u"left") element->setAttribute("type", type_);
  return element;
}

// The cached mirror is refilled on each call, so a reference kept from an earlier call shows the
// newer state. A "left" link from A point 1 to B point 2 becomes a "right" link from B point 2 to
// A point 1.
const Ref<Link>& Link::getMirrowLink() {
  static const QHash<QString, QString> opposite{
      {"left", "right"}, {"right", "left"}, {"top", "bottom"}, {"bottom", "top"}};
  if (!mirror_) mirror_ = make<Link>();
  mirror_->setWidgetUid1(widgetUid2_);
  mirror_->setWidgetUid2(widgetUid1_);
  mirror_->setI1(i2_);
  mirror_->setI2(i1_);
  // A side without an opposite leaves the mirror's type as it was.
  mirror_->setType(opposite.value(type_, mirror_->type_));
  return mirror_;
}

bool Link::equal(const Link& other) {
  auto isAlike = [&other](const Link& link) {
    return link.widgetUid1_ == other.widgetUid1_ && link.widgetUid2_ == other.widgetUid2_ &&
           link.type_ == other.type_;
  };
  return isAlike(*this) || isAlike(*getMirrowLink());
}

void WidgetLinksInfo::addLink(const Ref<Link>& link) {
  if (link->type() == u"left") left.push_back(link);
  if (link->type() == u"right") right.push_back(link);
  if (link->type() == u"top") top.push_back(link);
  if (link->type() == u"bottom") bottom.push_back(link);
}

WidgetLinksInfo::Links WidgetLinksInfo::getAllLinks() const {
  Links all;
  for (const Links* side : {&left, &right, &top, &bottom}) all.insert(all.end(), side->begin(), side->end());
  return all;
}

}  // namespace sarvik
