/*
 * Builds dashboard markup as text. Single placed values are strung together and set into a fixed
 * frame of panels, and document() then declares the namespaces on the outermost element. Fragments
 * such as those of placedValue() carry prefixes without declarations, so they can be read only
 * inside such a whole. The wall functions share one reckoning of columns and content size, which
 * keeps the screen in step with the canvas.
 */
#include "rig/documents.h"

#include <QRegularExpression>
#include <cmath>

#include "kvml/markup/marshalling_metadata_registry.h"

namespace sarvik {

// The pattern wants a word character after "<", so an XML declaration in front is passed over. The
// text goes in right behind the tag name: "<a/>" becomes "<a xmlns:…/>". The markup must not
// declare one of these prefixes there itself, as XML forbids an attribute twice.
QString document(const QString& markup) {
  static const QRegularExpression firstTag(QStringLiteral("<[\\w:]+"));
  QString declarations;
  for (const auto& table : MarshallingMetadataRegistry::instance().tables())
    declarations += QStringLiteral(" xmlns:%1=\"%2\"").arg(table->prefix(), table->uri());
  return QString(markup).insert(firstTag.match(markup).capturedEnd(), declarations);
}

QString storedDashboard(const QString& components, const QString& canvasAttributes) {
  // Both texts go in with one arg() call; chained calls would search the inserted components for
  // place markers too.
  return document(
      QStringLiteral(
          R"(<dockable:DockablePanel width="100%" height="100%" frameless="true" isMainPanel="true">
<dockable:DockableTabNavigator width="100%" height="100%">
<components:SarvikComponentContainer id="main" label="Main" width="100%" height="100%">
<absoluteLayout:KvAbsoluteLayoutContainer id="canvas" width="100%" height="100%" %1>
<absoluteLayout:KvAbsoluteLayoutPanel id="panel" horizontalScrollPolicy="off" verticalScrollPolicy="off">
%2
</absoluteLayout:KvAbsoluteLayoutPanel>
</absoluteLayout:KvAbsoluteLayoutContainer>
</components:SarvikComponentContainer>
</dockable:DockableTabNavigator>
<components:VirtualSarvikContainer id="dashboardPropertyBox"/>
</dockable:DockablePanel>)")
          .arg(canvasAttributes, components));
}

QString placedValue(const QString& id, const QRect& place, const QString& point,
                    const QString& labelAttributes) {
  const QString geometry = QStringLiteral(R"(x="%1" y="%2" width="%3" height="%4")")
                               .arg(place.x())
                               .arg(place.y())
                               .arg(place.width())
                               .arg(place.height());
  // The part before the last slash becomes navOrd: "/AHU1/SupplyTemp" gives "slot:/AHU1" there and
  // the whole path in data. The label already has id, text, width and height, so labelAttributes
  // must not repeat them.
  return QStringLiteral(
             R"(<components:SarvikComponentContainer %2 horizontalScrollPolicy="off" verticalScrollPolicy="off">
 <components:sarvikDataBindings><datatypes:SarvikParentedCollection>
  <datatypes:StringMap id="%1Map" mappingMethod="formated">
   <datatypes:sarvikValue><datatypes:SarvikValue><datatypes:dataDefinition>
    <datatypes:SarvikNumericDataDefinition navOrd="slot:%3" data="slot:%4"/>
   </datatypes:dataDefinition></datatypes:SarvikValue></datatypes:sarvikValue>
  </datatypes:StringMap>
 </datatypes:SarvikParentedCollection></components:sarvikDataBindings>
 <components:KvBoundLabel id="%1" text="{%1Map.value}" width="100%" height="100%" %5/>
</components:SarvikComponentContainer>
)")
      .arg(id, geometry, point.left(point.lastIndexOf(u'/')), point, labelAttributes);
}

namespace {

constexpr QSize wallCell(57, 26);

int wallColumns(int count) {
  return int(std::ceil(std::sqrt(count * 0.8)));
}

// The rows are rounded up. For 100 values there are ceil(sqrt(80)) = 9 columns and (100 + 8) / 9 =
// 12 rows, hence 513 by 312. The count must be at least 1, since the columns divide.
QSize wallContent(int count) {
  const int columns = wallColumns(count);
  return {columns * wallCell.width(), (count + columns - 1) / columns * wallCell.height()};
}

}  // namespace

QSize wallScreen(int count) {
  return wallContent(count) * 0.83;
}

QString wallPoint(int index) {
  constexpr const char* points[] = {"Temperature", "CO2", "Damper", "Valve", "Humidity"};
  // The room changes with each index, the floor after 50 and the kind of point after 1000, so
  // paths repeat from 5000 on. Index 1234 gives floor 5, room 35 and "CO2":
  // "/Floors/Floor05/Room0535/CO2".
  const int floor = index / 50 % 20 + 1, room = index % 50 + 1;
  return QString::asprintf("/Floors/Floor%02d/Room%02d%02d/%s", floor, floor, room, points[index / 1000 % 5]);
}

QString wallOfValues(int count) {
  const int columns = wallColumns(count);
  QString components;
  for (int index = 0; index < count; ++index) {
    const QPoint corner(index % columns * wallCell.width(), index / columns * wallCell.height());
    components += placedValue(QStringLiteral("v%1").arg(index), {corner, wallCell}, wallPoint(index),
                              QStringLiteral(R"(fontSize="11" color="0x24303C")"));
  }
  const QSize content = wallContent(count);
  return storedDashboard(components,
                         QStringLiteral(R"(scaleMode="fitRatio" contentWidth="%1" contentHeight="%2")")
                             .arg(content.width())
                             .arg(content.height()));
}

}  // namespace sarvik
