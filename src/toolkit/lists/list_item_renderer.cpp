/*
 * Shows one list item as an icon with a label beside it, wrapped or cut to the room there is. New
 * data, list data or styles only invalidate the properties; commitProperties() then updates
 * format, icon and line mode, measure() reports the size wanted, and updateDisplay() places both
 * parts. Wrapping, label colour and data tips are decided by the list.
 */
#include "toolkit/lists/list_item_renderer.h"

#include "core/class_info.h"
#include "toolkit/lists/list_base.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(ListItemRenderer, Component, "")
    .implements<IDataRenderer>()
    .implements<IListItemRenderer>()
    .property("data", &ListItemRenderer::data, &ListItemRenderer::setData)
    .changes("dataChange")
    .property("listData", &ListItemRenderer::listData, &ListItemRenderer::setListData)
    .changes("dataChange")
    .transient()
    .style("paddingLeft", StyleType::Number, 2)
    .style("paddingRight", StyleType::Number, 2)
    .style("horizontalGap", StyleType::Number, 4);

ListItemRenderer::ListItemRenderer() : textField_(make<TextField>()) {
  addChrome(textField_);
  setMouseChildren(false);
}

void ListItemRenderer::setData(const Value& data) {
  data_ = data;
  invalidateProperties();
  dispatch("dataChange"_n);
}

void ListItemRenderer::setListData(ListData* listData) {
  listData_ = listData;
  invalidateProperties();
}

void ListItemRenderer::styleChanged(Name name) {
  Component::styleChanged(name);
  formatIsStale_ = true;
  invalidateProperties();
}

void ListItemRenderer::commitProperties() {
  Component::commitProperties();
  if (std::exchange(formatIsStale_, false)) textField_->setFormat(TextFormat::of(*this));
  icon_.show(*this, listData_ ? listData_->icon : Value(), QStringLiteral("icon"));
  // With variable row heights, line breaks in a label count towards its height even without
  // wrapping.
  textField_->setMultiline(wraps() || (list() && list()->variableRowHeight()));
  textField_->setWordWrap(wraps());
  invalidateLayout();
}

bool ListItemRenderer::wraps() const {
  return list() && list()->wordWrap();
}

QString ListItemRenderer::dataTip(bool isCut) const {
  const bool isWanted = list() && list()->showDataTips() && (isCut || list()->dataTipFunction());
  return isWanted ? list()->itemToDataTip(data_) : QString();
}

uint32_t ListItemRenderer::labelColor() const {
  return list() ? list()->textColorOf(listData_->rowIndex, *this) : color("color"_n);
}

Edges ListItemRenderer::insets() const {
  return {number("paddingLeft"_n), 0, number("paddingRight"_n), 0};
}

double ListItemRenderer::iconRoom() const {
  return icon_.node() ? icon_.preferredSize().width() + number("horizontalGap"_n) : 0;
}

// The width includes the margins at both sides. If a margin is 2, a long label in a width of 100
// wraps at 96 and the result is 100 wide again.
QSizeF ListItemRenderer::labelSize(double width) const {
  constexpr double margins = 2 * TextField::margin;
  const TextFormat& format = textField_->format();
  const LineMetrics line = measureLine(label(), format);
  QSizeF size(line.width, line.height);
  if (textField_->multiline() && !label().isEmpty()) size = measureText(label(), format);
  if (wraps() && width > margins && size.width() > width - margins)
    size = {width - margins, wrappedHeight(label(), format, width - margins)};
  return {std::ceil(size.width()) + margins, std::ceil(size.height()) + margins};
}

void ListItemRenderer::measure() {
  Component::measure();
  const Edges edges = insets();
  const double besideLabel = edges.left + iconRoom() + edges.right;
  // The list sets an explicit width when row heights vary, and the wrapped height follows from it.
  const QSizeF text = labelSize(explicitWidth() - besideLabel);
  setMeasured(besideLabel + text.width(),
              edges.top + std::max(text.height(), icon_.preferredSize().height()) + edges.bottom);
}

void ListItemRenderer::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  const Edges edges = insets();
  const QRectF area = QRectF(QPointF(), size).adjusted(edges.left, edges.top, -edges.right, -edges.bottom);
  const QSizeF icon = icon_.preferredSize();
  icon_.place({QPointF(area.x(), std::round(area.center().y() - icon.height() / 2)), icon});
  placeLabel(area.adjusted(iconRoom(), 0, 0, 0));
}

void ListItemRenderer::placeLabel(const QRectF& area) {
  const double width = std::max(0.0, area.width());
  // The field may be one margin taller than the area, so tight rows cut less of the text: an area
  // of 18 with a margin of 2 allows 20.
  const double height = std::min(labelSize(width).height(), std::max(0.0, area.height()) + TextField::margin);
  textField_->setX(area.x());
  textField_->setY(std::round(area.center().y() - height / 2));
  textField_->setWidth(width);
  textField_->setHeight(height);
  // Wrapped labels and those with line breaks in a multiline field are shown whole; others are cut
  // to one line.
  const bool isWhole = wraps() || (textField_->multiline() && label().contains(u'\n'));
  const QString shown =
      isWhole ? label() : cutToWidth(label(), textField_->format(), width - 2 * TextField::margin);
  textField_->setText(shown);
  textField_->setColor(labelColor());
  // A shown text that differs from the label was cut, which alone is enough for a tip if the list
  // shows them.
  setToolTip(dataTip(shown != label()));
}

}  // namespace sarvik
