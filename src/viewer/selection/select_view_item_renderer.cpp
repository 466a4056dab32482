/*
 * Shows one node as a row. setData() takes the count and the icon from the node,
 * commitProperties() fetches the arrow's skin, and updateDisplay() places the parts and paints the
 * badge behind the count. All of them go by childCount_: at 0 there is no badge, and the name gets
 * its room.
 */
#include "viewer/selection/select_view_item_renderer.h"

#include "core/class_builder.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "runtime/settings/icons.h"
#include "toolkit/design/design.h"
#include "toolkit/images/image.h"
#include "toolkit/painting/drawing.h"
#include "toolkit/text/text_field.h"
#include "viewer/selection/dashboard_list.h"

namespace sarvik {

KV_REGISTER(SelectViewItemRenderer, TouchListRow, "")
    .style("separatorColor", StyleType::Color, Design::hairline)
    .style("selectionColor", StyleType::Color, Design::accent);

static constexpr double rowInset = 16, rowIconSide = 24, rowArrowRoom = 40;

SelectViewItemRenderer::SelectViewItemRenderer()
    : icon_(addChrome(make<Image>())),
      count_(addChrome(make<TextField>("", TextFormat{.size = Design::smallFont, .color = Design::muted}))) {
  icon_->setStyle("horizontalAlign"_n, "center");
  icon_->setStyle("verticalAlign"_n, "middle");
  count_->setAutoSize("left");
}

void SelectViewItemRenderer::setData(const Value& data) {
  TouchListRow::setData(data);
  const Xml* node = data.as<Xml>();
  if (!node) return;
  // Must be set before showIcon(), which tells a folder by it.
  childCount_ = DashboardList::validChildrenCount(*node);
  count_->setText(QString::number(childCount_));
  count_->setVisible(childCount_ > 0);
  showIcon(node->attribute("icon"));
}

void SelectViewItemRenderer::showIcon(const QString& ord) {
  // Made once, at first use, and shared by all rows. They are never destroyed, so nothing depends
  // on the order of destruction when the program ends.
  static const Value& productIcon = *new Value(iconFactory(Picture::Sarvik, rowIconSide));
  static const Value& folderIcon = *new Value(glyphIcon(Glyph::Folder, rowIconSide));
  // The product's icon goes first. The folder picture is for folders without an icon of their own;
  // anything else, an empty name included, is left to the adapter.
  const Value source = ord.contains(u"sarvik_x16.png") ? productIcon
                       : ord.isEmpty() && childCount_ > 0
                           ? folderIcon
                           : NavigationManagerAdapter::instance().getNodeIconPath(ord);
  // A row is given new data again and again, and often needs the same picture, which then need not
  // be loaded anew.
  if (same(source, icon_->source())) return;
  icon_->unload();  // that of another node
  icon_->setSource(source);
}

void SelectViewItemRenderer::commitProperties() {
  TouchListRow::commitProperties();
  goArrow_.show(*this, StyleSheet::instance().declaration(".navigationGoButton").getStyle("upSkin"_n),
                "goArrow");
  if (goArrow_.node()) goArrow_.node()->setAlpha(0.5);
}

QRectF SelectViewItemRenderer::badgeArea(QSizeF size) const {
  constexpr double height = 24;
  // At least 28 wide, so that one digit still gets a pill, not a circle; wider numbers get their
  // width rounded up plus the gap.
  const double width = childCount_ > 0 ? std::max(height + 4, std::ceil(count_->width()) + Design::gap) : 0;
  return {size.width() - rowArrowRoom - width, std::round((size.height() - height) / 2), width, height};
}

QRectF SelectViewItemRenderer::textArea(QSizeF size) const {
  // Ends 4 before the badge. In a row 400 wide with the narrowest badge, that starts at 400 - 40 -
  // 28 = 332 and the text ends at 328; without a badge it ends at 356.
  return {QPointF(rowInset + rowIconSide + Design::gap, 0),
          QPointF(badgeArea(size).left() - 4, size.height())};
}

void SelectViewItemRenderer::updateDisplay(QSizeF size) {
  TouchListRow::updateDisplay(size);
  icon_->setActualSize(rowIconSide, rowIconSide);
  icon_->move(rowInset, std::round((size.height() - rowIconSide) / 2));
  const QSizeF arrow = goArrow_.preferredSize();
  // Centres the arrow in the last 40 of the row: at a width of 400, an arrow 20 wide starts at 400
  // - (40 + 20) / 2 = 370.
  goArrow_.place(
      {QPointF(size.width() - (rowArrowRoom + arrow.width()) / 2, (size.height() - arrow.height()) / 2),
       arrow});
  if (childCount_ == 0) return;

  const QRectF badge = badgeArea(size);
  drawing().beginFill(Design::ground);
  drawing().roundRect(badge, badge.height() / 2);
  drawing().endFill();
  count_->setX(std::round(badge.center().x() - count_->width() / 2));
  count_->setY(std::round(badge.center().y() - count_->height() / 2));
}

}  // namespace sarvik
