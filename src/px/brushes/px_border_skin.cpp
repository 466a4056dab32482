/*
 * Turns a border's text, width, type and brush into settings of four side components, which lie
 * over one another at the full size of the border and do the drawing. A write to the whole border
 * goes through to the sides, while a text in groups or a written side leaves the border's own
 * values as they were, so comparing the two tells which sides have to be kept apart. The sides
 * exist from construction on, so settings may come before createChildren.
 */
#include "px/brushes/px_border_skin.h"

#include "core/class_info.h"
#include "core/numbers.h"

namespace sarvik {

KV_REGISTER(PxBorderSkin, Component, "com.tolvane.px.components.gx")
    .element("gx", "PxBorderSkin")
    .property("borderType", &PxBorderSkin::borderType, &PxBorderSkin::setBorderType)
    .property("borderWidth", &PxBorderSkin::borderWidth, &PxBorderSkin::setBorderWidth)
    .property("brush", &PxBorderSkin::brush, &PxBorderSkin::setBrush)
    .property("leftBorder", &PxBorderSkin::ownSide<PxBorderSideSkin::Left>,
              &PxBorderSkin::setOwnSide<PxBorderSideSkin::Left>)
    .silent()
    .property("rightBorder", &PxBorderSkin::ownSide<PxBorderSideSkin::Right>,
              &PxBorderSkin::setOwnSide<PxBorderSideSkin::Right>)
    .silent()
    .property("topBorder", &PxBorderSkin::ownSide<PxBorderSideSkin::Top>,
              &PxBorderSkin::setOwnSide<PxBorderSideSkin::Top>)
    .silent()
    .property("bottomBorder", &PxBorderSkin::ownSide<PxBorderSideSkin::Bottom>,
              &PxBorderSkin::setOwnSide<PxBorderSideSkin::Bottom>)
    .silent()
    .property("asString", &PxBorderSkin::encodeToString, &PxBorderSkin::decodeFromString)
    .everyWrite()
    .silent()
    .bindingOnly()
    .method("decodeFromString", &PxBorderSkin::decodeFromString)
    .method("encodeToString", &PxBorderSkin::encodeToString)
    .method("getBorderSide", &PxBorderSkin::getBorderSide)
    .method("getBorderWidth", &PxBorderSkin::getBorderWidth);

namespace {

// The place of a word is its value in IBorderSkinProperties::Type, so the two must keep the same
// order.
constexpr std::array typeWords = {"none", "solid", "dotted", "dashed", "groove", "ridge", "inset", "outset"};
constexpr std::array sideWords = {"left", "right", "top", "bottom"};

int typeOfWord(QStringView word) {
  for (size_t type = 0; type < typeWords.size(); ++type)
    if (word == QLatin1String(typeWords[type])) return int(type);
  return IBorderSkinProperties::NONE;
}

// "width type brush"; each of the first two counts only with a blank after it.
void decodeSide(QStringView text, IBorderSkinProperties& target) {
  const qsizetype first = text.indexOf(u' ');
  const qsizetype second = first < 0 ? -1 : text.indexOf(u' ', first + 1);
  // In "2 solid red" the blanks are at 1 and 7, which gives SOLID, 2 and the brush "red". "2
  // solid" has no second blank, so its type becomes NONE while the width is still 2.
  target.setBorderType(second < 0 ? IBorderSkinProperties::NONE
                                  : typeOfWord(text.mid(first + 1, second - first - 1)));
  target.setBorderWidth(first < 0 ? 0 : parseFloat(text.left(first)));
  if (second >= 0 && second + 1 < text.size())
    target.setBrush(PxBackgroundSkin::of(text.mid(second + 1).toString()));
}

// Of a group whose content begins at `start`; -1 when it is never closed.
qsizetype closingParenthesis(QStringView text, qsizetype start) {
  // The group itself is open already, so parentheses inside a brush, as in
  // "linearGradient(angle(90))", come back to 1 and do not end it.
  int depth = 1;
  for (qsizetype i = start + 1; i < text.size(); ++i) {
    if (text[i] == u'(') ++depth;
    if (text[i] == u')' && --depth == 0) return i;
  }
  return -1;
}

}  // namespace

PxBorderSkin::PxBorderSkin() {
  for (size_t side = 0; side < sides_.size(); ++side) {
    sides_[side] = make<PxBorderSideSkin>();
    sides_[side]->setName(PxBorderSideSkin::names[side]);
  }
}

Ref<PxBorderSkin> PxBorderSkin::of(const QString& borderText) {
  auto border = make<PxBorderSkin>();
  border->decodeFromString(borderText);
  return border;
}

void PxBorderSkin::decodeFromString(const QString& text) {
  if (text.isEmpty()) return;
  // A digit in front means one setting for the whole border, and passing *this sends it on to the
  // sides. Other texts are read as groups, so "null" finds none and changes nothing.
  if (text[0] >= u'0' && text[0] <= u'9') return decodeSide(text, *this);
  QStringView rest = text;
  while (const qsizetype length = decodeGroup(rest)) rest = rest.mid(length + 1);
}

// Returns the length of the group that the text begins with; 0 when there is none.
qsizetype PxBorderSkin::decodeGroup(QStringView text) {
  for (size_t side = 0; side < sides_.size(); ++side) {
    const QLatin1String word(sideWords[side]);
    if (!text.startsWith(word)) continue;
    // For "top(1 solid red) left(...)" start is 4 and end 15, so 16 is returned and the caller
    // drops 17 characters, the blank included. A group that is never closed gives 0, which ends
    // the reading but keeps the sides already set.
    const qsizetype start = word.size() + 1, end = closingParenthesis(text, start);
    if (end >= 0) decodeSide(text.mid(start, end - start), *sides_[side]);
    return end + 1;
  }
  return 0;
}

QString PxBorderSkin::encodeToString() const {
  if (type_ == NONE) return QStringLiteral("null");
  const PxBorderSideSkin& top = *sides_[PxBorderSideSkin::Top];
  const size_t type = size_t(top.borderType()) < typeWords.size() ? size_t(top.borderType()) : 0;
  // The blank at the end matters when the text is read back: decodeSide takes the type only if a
  // blank follows it.
  return numberToText(top.borderWidth()) + u' ' + QLatin1String(typeWords[type]) + u' ';
}

void PxBorderSkin::setBorderType(int type) {
  // Sides that had a type of their own lose it here, even if the border's own value stays the
  // same.
  for (const auto& side : sides_) side->setBorderType(type);
  assign(type_, type, "borderType"_n);
}

void PxBorderSkin::setBorderWidth(double width) {
  for (const auto& side : sides_) side->setBorderWidth(width);
  assign(width_, width, "borderWidth"_n);
}

void PxBorderSkin::setBrush(const Ref<PxBackgroundSkin>& brush) {
  // brush_ still holds the old brush here; the new one joins the display in the next commit.
  if (brush != brush_) removeChrome(brush_);
  for (const auto& side : sides_) side->setBrush(brush);
  invalidateProperties();
  assign(brush_, brush, "brush"_n);
}

PxBorderSideSkin* PxBorderSkin::getBorderSide(const QString& name) const {
  for (const auto& side : sides_)
    if (side->name() == name) return side;
  return nullptr;
}

double PxBorderSkin::getBorderWidth(const QString& name) const {
  const PxBorderSideSkin* side = getBorderSide(name);
  return side ? side->borderWidth() : 0;
}

// Width and brush count only for a side with a strip, since the other types replace the width by
// their own. In a border of "2 solid red" a solid side of width 3 differs.
bool PxBorderSkin::differs(const PxBorderSideSkin& side) const {
  return side.borderType() != type_ ||
         (side.hasStrip() && (!same(side.borderWidth(), width_) || side.brush() != brush_.get()));
}

void PxBorderSkin::copySide(const PxBorderSideSkin& model, PxBorderSideSkin& side) {
  side.setBorderType(model.borderType());
  side.setBorderWidth(model.borderWidth());
  side.setBrush(model.brush());
}

Edges PxBorderSkin::widths() const {
  return {.left = getBorderWidth(LEFT_BORDER),
          .top = getBorderWidth(TOP_BORDER),
          .right = getBorderWidth(RIGHT_BORDER),
          .bottom = getBorderWidth(BOTTOM_BORDER)};
}

void PxBorderSkin::createChildren() {
  Component::createChildren();
  for (const auto& side : sides_) addChrome(side);
}

// A brush loads its picture only on the display.
void PxBorderSkin::commitProperties() {
  Component::commitProperties();
  // It stays hidden, as the sides do the drawing. A brush that already has a parent is left where
  // it is.
  if (brush_ && !brush_->parent()) addChrome(brush_)->setVisible(false);
}

void PxBorderSkin::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  for (const auto& side : sides_) side->setActualSize(size.width(), size.height());
}

}  // namespace sarvik
