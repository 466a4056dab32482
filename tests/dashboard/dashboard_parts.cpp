/*
 * Gives the test parts their few real behaviours: a point that moves between hosts and can fail on
 * request, and a wrapper that keeps its maps in a list. Registration ties each to an element name,
 * and Wrapper goes by Widget there.
 */
#include "dashboard/dashboard_parts.h"

#include "core/class_info.h"
#include "live/definitions/numeric_data_definition.h"

namespace sarvik::parts {

KV_REGISTER(Point, Object, "test").element("test", "Point");
KV_REGISTER(Wrapper, Container, "test").element("test", "Widget");
KV_REGISTER(Include, Container, "test").element("test", "Include");

// --- servers ---

Ref<SarvikDataDefinition> describedPoint(const char* ord) {
  auto point = make<SarvikNumericDataDefinition>();
  point->setNavOrd(ord);
  point->setNoUpdate(true);
  return point;
}

void Point::relativize(bool hostItemsOnly) {
  // Thrown before anything is changed, so a caller can be tested for carrying on past one bad
  // item.
  if (host() == u"broken") throw std::runtime_error("no server");
  if (host() == u"server") setHost("");
  if (!hostItemsOnly) setOrd("");
}

bool Point::findAndReplace(const QString& find, const QString& replacement, int) {
  if (!ord().contains(find)) return false;
  setOrd(QString(ord()).replace(find, replacement));
  return true;
}

Wrapper::Wrapper() {
  // Both casts hold because the member initializers made these lists as SarvikParentedCollection.
  static_cast<SarvikParentedCollection&>(*properties_).setParent(this);
  static_cast<SarvikParentedCollection&>(*maps_).setParent(this);
}

void Wrapper::addMap(IMapValue*, IDataMap& map) {
  maps_->addItem(dynamic_cast<Object*>(&map));
}

void Wrapper::removeMap(IDataMap& map) {
  maps_->removeItem(dynamic_cast<Object*>(&map));
}

}  // namespace sarvik::parts
