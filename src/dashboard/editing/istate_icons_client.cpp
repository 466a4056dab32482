/*
 * Draws the icons of the palette's widget links and picks those that suit one widget. The pictures
 * are painted in code, each on the same round ground, and are built once, when a palette is first
 * found. Callers receive pointers to these shared entries.
 */
#include "dashboard/editing/istate_icons_client.h"

#include <QPainter>

#include "dashboard/palette/widget_chooser.h"

namespace sarvik {

namespace {

// White on a round ground of 16 by 16, fine enough for dense screens.
template <class Draw>
QImage roundIcon(Draw draw) {
  // The image has 64 by 64 pixels, but with a device pixel ratio of 4 the painter still works in
  // units of 16 by 16.
  constexpr int density = 4;
  QImage image(16 * density, 16 * density, QImage::Format_ARGB32_Premultiplied);
  image.setDevicePixelRatio(density);
  image.fill(Qt::transparent);
  QPainter painter(&image);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(Qt::NoPen);
  painter.setBrush(QColor(0x2F7FD1));
  // Puts the origin at the centre, so the drawing functions work from -8 to 8 and can rotate about
  // the middle.
  painter.translate(8, 8);
  painter.drawEllipse(QPointF(), 8, 8);
  painter.setBrush(Qt::white);
  draw(painter);
  return image;
}

QImage groupIcon() {
  return roundIcon([](QPainter& painter) {
    // Four squares, from -4 to -0.5 and from 0.5 to 4 on both axes, which leaves a centred gap of
    // 1.
    for (const double x : {-4.0, 0.5})
      for (const double y : {-4.0, 0.5}) painter.drawRect(QRectF(x, y, 3.5, 3.5));
  });
}

// The triangle points right at 0 degrees. Positive angles turn clockwise, since y grows downwards,
// so -90 points up.
QImage arrowIcon(double degrees) {
  return roundIcon([degrees](QPainter& painter) {
    painter.rotate(degrees);
    painter.drawPolygon(QPolygonF{{-2.5, -4}, {4, 0}, {-2.5, 4}});
  });
}

}  // namespace

IStateIconsClient::Icons smartIcons(const Node& component, const QString& widgetUid) {
  // Without a widget id the palette is not even asked for.
  IXMLWidgetChooser* palette = widgetUid.isEmpty() ? nullptr : getWidgetChooser(component);
  if (!palette) return {};
  static const StateIconInfo group{"group", 1001, groupIcon(), 0, "Smart Widget"};
  static const StateIconInfo left{"left", 1100, arrowIcon(180), 0, "Place Left"};
  static const StateIconInfo right{"right", 1101, arrowIcon(0), 0, "Place right"};
  static const StateIconInfo top{"top", 1102, arrowIcon(-90), 0, "Place top"};
  static const StateIconInfo bottom{"bottom", 1103, arrowIcon(90), 0, "Place bottom"};

  IStateIconsClient::Icons icons;
  if (palette->checkWidgetGroup(widgetUid)) icons.push_back(&group);
  const WidgetLinksInfo links = palette->getLinksForWidget(widgetUid);
  if (!links.left.empty()) icons.push_back(&left);
  if (!links.right.empty()) icons.push_back(&right);
  if (!links.top.empty()) icons.push_back(&top);
  if (!links.bottom.empty()) icons.push_back(&bottom);
  return icons;
}

}  // namespace sarvik
