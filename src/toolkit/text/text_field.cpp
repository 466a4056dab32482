/*
 * Holds characters with optional runs of looks, measures and paints them, and turns pointer events
 * into selections and chosen links. Changes to characters or format go through contentChanged(),
 * which drops the cached plainWidth_ and layout_ before fit() measures anew. isPlainLine() then
 * picks the path: the font face alone sets a plain line, while a TextLayout, built when first
 * needed, sets the rest. The composition of an input method is not part of text_; shownText()
 * inserts it at the caret, and toShown() and fromShown() convert positions between the two.
 */
#include "toolkit/text/text_field.h"

#include <QPainter>

#include "core/class_info.h"
#include "core/listening.h"
#include "platform/system.h"
#include "toolkit/input/input_events.h"
#include "toolkit/painting/paints.h"
#include "toolkit/painting/within_view.h"
#include "toolkit/stage.h"
#include "toolkit/text/font_face.h"
#include "toolkit/text/fonts.h"
#include "toolkit/text/text_editor.h"
#include "toolkit/text/text_event.h"
#include "toolkit/text/text_layout.h"

namespace sarvik {

KV_REGISTER(TextField, Node, "")
    .property("text", &TextField::text, &TextField::setText)
    .property("htmlText", &TextField::htmlText, &TextField::setHtmlText)
    .property("multiline", &TextField::multiline, &TextField::setMultiline)
    .property("wordWrap", &TextField::wordWrap, &TextField::setWordWrap)
    .property("displayAsPassword", &TextField::displayAsPassword, &TextField::setDisplayAsPassword)
    .property("autoSize", &TextField::autoSize, &TextField::setAutoSize)
    .property("textWidth", &TextField::textWidth)
    .silent()
    .property("textHeight", &TextField::textHeight)
    .silent()
    .property("numLines", &TextField::numLines)
    .silent()
    .property("selectable", &TextField::selectable, &TextField::setSelectable)
    .property("editable", &TextField::editable, &TextField::setEditable)
    .event("textInput")
    .event("change")
    .event("enter")
    .event("scroll")
    .event("link");

namespace {

constexpr double unknown = std::numeric_limits<double>::quiet_NaN();

// A mirrored node still has a positive length: 50 at a scale of -2 gives 100. At scale 0 the
// length stays as it is, or the own size could not be recovered from it.
double scaledLength(double length, double scale) {
  return scale == 0 ? length : length * std::abs(scale);  // as ownSize() reads it back
}

}  // namespace

// The 0 that the header gives plainWidth_ would pass for a measured line without width, so the
// constructors mark it as not measured.
TextField::TextField() : plainWidth_(unknown) {}

TextField::TextField(const QString& text, const TextFormat& format)
    : format_(format), text_(text), plainWidth_(unknown) {}

// Defined here because the unique_ptr members need the complete TextEditor and TextLayout, which
// the header only declares.
TextField::~TextField() = default;

// --- content ---

void TextField::setText(const QString& given) {
  // Pairs are replaced before single returns, so "a\r\nb" gets one line break and not two.
  QString text = given;
  if (text.contains(QLatin1Char('\r')))
    text.replace(QLatin1String("\r\n"), QLatin1String("\n")).replace(QLatin1Char('\r'), QLatin1Char('\n'));
  // Stands before the early return: after an empty markup, setting an equally empty plain text
  // changes nothing else but must still end the marked state.
  isMarked_ = false;
  if (markup_.isEmpty() && same(text_, text)) return;
  const QString old = std::exchange(text_, text);
  runs_.clear();
  markup_ = QStringLiteral("");
  textReplaced();
  announce("text"_n, old, text_);
}

void TextField::setHtmlText(const QString& markup) {
  // An empty markup goes on even when markup_ is empty already, since markup_ is also empty while
  // plain text is shown.
  if (markup_ == markup && !markup.isEmpty()) return;
  const QString old = std::exchange(markup_, markup.isNull() ? QStringLiteral("") : markup);
  isMarked_ = true;
  MarkedText marked = readOwnMarkup();
  text_ = std::move(marked.text);
  runs_ = std::move(marked.runs);
  followLinks();
  textReplaced();
  announce("htmlText"_n, old, markup_);
}

// Listens to the pointer only once a run has a link. The handlers look the link up at each event,
// so they also suit a later text without links.
void TextField::followLinks() {
  if (std::ranges::all_of(runs_, [](const TextRun& run) { return run.link.isEmpty(); })) return;
  addEventListener("mouseMove"_n, Listener(this, &TextField::pointerMoved));
  addEventListener("click"_n, Listener(this, &TextField::clicked));
}

// Expects the new text_ and runs_ to be in place. Caret and anchor are cut to the new length, and
// the undo history goes because its edits belong to the text that was replaced.
void TextField::textReplaced() {
  typingLook_ = nullptr;
  anchor_ = std::min(anchor_, length());
  caret_ = std::min(caret_, length());
  composition_.clear();
  if (editor_) editor_->history_.clear();
  contentChanged();
}

void TextField::replace(int begin, int end, const QString& text) {
  const QString old = text_;
  // Only a rich field showing markup keeps its looks through an edit; otherwise the edit turns the
  // content into plain text and htmlText becomes empty.
  if (isRich_ && isMarked_) {
    replaceKeepingLooks(begin, end, text);
  } else {
    text_.replace(begin, end - begin, text);
    runs_.clear();
    markup_ = QStringLiteral("");
  }
  // The caret ends behind the new characters: putting "ab" in place of 2 to 5 leaves it at 4.
  anchor_ = caret_ = begin + int(text.size());
  contentChanged();
  announce("text"_n, old, text_);
}

void TextField::insertAtCaret(const QString& text) {
  replace(selectionBegin(), selectionEnd(), text);
  // replace() leaves the history alone, as the editor's own edits need it; an edit by code would
  // shift the positions stored there.
  if (editor_) editor_->history_.clear();
}

void TextField::setComposition(const QString& text, int caret) {
  if (text == composition_ && caret == compositionCaret_) return;
  composition_ = text;
  compositionCaret_ = caret;
  contentChanged();
}

// --- look ---

void TextField::setFormat(const TextFormat& format) {
  if (format == format_) return;
  format_ = format;
  face_ = nullptr;
  // Reads the runs again under the new base format. The characters do not depend on it, so text_
  // stays.
  if (!markup_.isEmpty()) runs_ = readOwnMarkup().runs;
  contentChanged();
}

void TextField::setColor(uint32_t color) {
  if (color == format_.color) return;
  TextFormat format = format_;
  format.color = color;
  setFormat(format);
}

void TextField::setSelectionColors(uint32_t background, uint32_t text) {
  selectionBackground_ = background;
  selectedColor_ = text;
  damage();
}

void TextField::setFill(Ref<IFill> fill) {
  if (fill_ == fill) return;
  // Must come before the move below, which empties the parameter. A fill changes no measure, so
  // repainting is enough.
  moveListeners(fill_, fill, {{"propertyChange"_n, {this, &TextField::damage}}});
  fill_ = std::move(fill);
  damage();
}

void TextField::setMultiline(bool multiline) {
  assign(multiline_, multiline, "multiline"_n, [this] { contentChanged(); });
}
void TextField::setWordWrap(bool wrap) {
  assign(wordWrap_, wrap, "wordWrap"_n, [this] { contentChanged(); });
}
void TextField::setDisplayAsPassword(bool masked) {
  assign(displayAsPassword_, masked, "displayAsPassword"_n, [this] { contentChanged(); });
}

// --- size ---

static const QString autoSizes[] = {QStringLiteral("none"), QStringLiteral("left"), QStringLiteral("center"),
                                    QStringLiteral("right")};

// The names stand in the order of AutoSize, whose value serves as the index; setAutoSize() goes
// the other way and takes an unknown name as None.
QString TextField::autoSize() const {
  return autoSizes[int(autoSize_)];
}

void TextField::setAutoSize(const QString& edge) {
  const auto found = std::find(std::begin(autoSizes), std::end(autoSizes), edge);
  const auto wanted = found == std::end(autoSizes) ? AutoSize::None : AutoSize(found - std::begin(autoSizes));
  if (wanted == autoSize_) return;
  const QString old = autoSize();
  autoSize_ = wanted;
  fit();
  announce("autoSize"_n, old, autoSize());
}

void TextField::setWidth(double width) {
  const double old = ownSize().width();
  Node::setWidth(width);
  if (ownSize().width() != old) widthChanged();
}

void TextField::setScaleX(double scale) {
  // The own size is read before the scale changes and written back as a scaled length: own width
  // 100 at scale 2 makes the width 200. The text therefore keeps its line breaks while it grows.
  const double own = ownSize().width();
  Node::setScaleX(scale);
  Node::setWidth(scaledLength(own, scale));
}

void TextField::setScaleY(double scale) {
  const double own = ownSize().height();
  Node::setScaleY(scale);
  Node::setHeight(scaledLength(own, scale));
}

void TextField::contentChanged() {
  layout_ = nullptr;
  plainWidth_ = unknown;
  fit();
  // Shorter text may leave the scroll position past the new end, so it is clamped again, after
  // fit() has settled the size. An unscrolled field skips the measuring.
  if (!scroll_.isNull()) setScrollPosition(scroll_);
  damage();
}

void TextField::widthChanged() {
  // Without wrapping, runs or an alignment other than left, the layout does not depend on the
  // width and is kept.
  if (wordWrap_ || format_.align != TextAlign::Left || !runs_.empty()) layout_ = nullptr;
  if (!wordWrap_) return;
  plainWidth_ = unknown;
  fit();
}

void TextField::fit() {
  if (autoSize_ == AutoSize::None) return;
  const QSizeF text = textSize();
  if (!wordWrap_) {
    // The growth moves x so that the chosen edge stays: growing from 54 to 64 moves a "right"
    // field 10 to the left and a "center" field 5.
    const double grown = scaledLength(text.width() + 2 * margin, scaleX()) - width();
    Node::setWidth(width() + grown);
    if (autoSize_ != AutoSize::Left) setX(x() - (autoSize_ == AutoSize::Right ? grown : grown / 2));
    // The layout was aligned within the old width, which has just changed.
    if (format_.align != TextAlign::Left) layout_ = nullptr;
  }
  Node::setHeight(scaledLength(text.height() + 2 * margin, scaleY()));
}

QSizeF TextField::textSize() const {
  return isPlainLine() ? QSizeF(plainWidth_, face().height()) : layout().size();
}

int TextField::numLines() const {
  return isPlainLine() ? 1 : layout().lineCount();
}

double TextField::baseline() const {
  return margin + (isPlainLine() ? face().ascent() : layout().baseline());
}

// --- the text as it is shown ---

const FontFace& TextField::face() const {
  if (!face_) face_ = &FontFace::of(format_);
  return *face_;
}

QString TextField::shownText() const {
  QString shown = text_;
  // Inserted before masking, so that a password field hides the composition too. Both replacements
  // below keep the count of characters, so positions stay valid.
  if (!composition_.isEmpty()) shown.insert(caret_, composition_);
  if (displayAsPassword_) shown.fill(QChar(0x25CF));
  if (!multiline_) shown.replace(QLatin1Char('\n'), QLatin1Char(' '));
  return shown;
}

bool TextField::isPlainLine() const {
  if (!std::isnan(plainWidth_)) return plainWidth_ >= 0;
  const auto width =
      runs_.empty() && composition_.isEmpty() ? face().width(shownText(), format_) : std::nullopt;
  const bool fits = width && (!wordWrap_ || format_.indent + *width <= room().width());
  // A negative indent could bring the sum below 0, which would read as "not a plain line"; -8 is
  // therefore stored as 0.
  plainWidth_ = fits ? std::max(0.0, format_.indent + *width) : -1;
  return fits;
}

const TextLayout& TextField::layout() const {
  if (layout_) return *layout_;
  std::vector<TextRun> runs = runs_;
  if (!composition_.isEmpty()) {
    // Works with one look per character, so that the composition can be slotted in underlined.
    // With 5 characters, the caret at 2 and a composition of 3, the new looks take 2 to 4 and the
    // list grows to 8, as long as shownText().
    std::vector<TextLook> looks = looksOf(runs_, length(), format_);
    TextLook composed = lookAtSelection();
    composed.format.underline = true;
    looks.insert(looks.begin() + caret_, composition_.size(), composed);
    runs = runsOf(looks, format_);
  }
  layout_ = std::make_unique<TextLayout>(shownText(), format_, runs, room().width(), wordWrap_);
  return *layout_;
}

// Positions behind the composition stand further right than those of the text.
int TextField::toShown(int position) const {
  return position > caret_ ? position + int(composition_.size()) : position;
}
int TextField::fromShown(int position) const {
  // Places inside the composition fall back to the caret: with the caret at 3 and a composition of
  // 2, shown 4 gives 3 and shown 7 gives 5.
  return position <= caret_ ? position : std::max(caret_, position - int(composition_.size()));
}

QSizeF TextField::room() const {
  return ownSize() - QSizeF(2 * margin, 2 * margin);
}

QPointF TextField::origin() const {
  return QPointF(margin, margin) - scroll_;
}

// --- selection, caret and scrolling ---

void TextField::setSelectable(bool selectable) {
  assign(selectable_, selectable, "selectable"_n);
  if (selectable) editor();
}

void TextField::setEditable(bool editable) {
  assign(editable_, editable, "editable"_n);
  if (editable) editor();
}

TextEditor& TextField::editor() {
  if (editor_) return *editor_;
  editor_ = std::make_unique<TextEditor>(*this);
  addEventListener("mouseDown"_n, Listener(this, &TextField::pointerPressed));
  return *editor_;
}

void TextField::pointerPressed(PointerEvent& event) {
  // The listener stays when both flags are turned off again, hence this test.
  if (!stage() || !(selectable_ || editable_)) return;
  editor_->press(event.localPoint(), event.modifiers.shift);
  // Listens on the stage, so that a drag goes on outside the field.
  stage()->addEventListener("mouseMove"_n, Listener(this, &TextField::pointerDragged), true);
  stage()->addEventListener("mouseUp"_n, Listener(this, &TextField::pointerReleased), true);
}

void TextField::pointerDragged(PointerEvent& event) {
  editor_->drag(globalToLocal(event.stagePoint));
}

void TextField::pointerReleased() {
  // The field may have left the stage during the drag, when stage() no longer leads to it.
  Stage& stage = Stage::instance();
  stage.removeEventListener("mouseMove"_n, Listener(this, &TextField::pointerDragged), true);
  stage.removeEventListener("mouseUp"_n, Listener(this, &TextField::pointerReleased), true);
}

void TextField::setSelection(int anchor, int caret) {
  anchor = std::clamp(anchor, 0, length());
  caret = std::clamp(caret, 0, length());
  if (anchor == anchor_ && caret == caret_) return;
  anchor_ = anchor;
  caret_ = caret;
  damage();
}

QPointF TextField::maxScrollPosition() const {
  const QSizeF excess = textSize() - room();
  return {std::max(0.0, std::ceil(excess.width())), std::max(0.0, std::ceil(excess.height()))};
}

void TextField::setScrollPosition(QPointF position) {
  const QPointF end = maxScrollPosition();
  const auto within = [](double wanted, double end) {
    // NaN would slip through clamp(), whose comparisons with it all fail.
    return std::isnan(wanted) ? 0 : std::clamp(wanted, 0.0, end);
  };
  position = {within(position.x(), end.x()), within(position.y(), end.y())};
  if (position == scroll_) return;
  scroll_ = position;
  damage();
  dispatch("scroll"_n);
}

void TextField::scrollToCaret() {
  const QRectF caret = caretRect(caret_);
  const QRectF view(QPointF(margin, margin), room());
  const auto shift = [](double begin, double end, double viewBegin, double viewEnd) {
    // Gives the smallest move that brings the caret into view: with a view from 2 to 98, a caret
    // from 100 to 101 gives 3, and one starting at 0 gives -2.
    return begin < viewBegin ? begin - viewBegin : std::max(0.0, end - viewEnd);
  };
  setScrollPosition(scroll_ + QPointF(shift(caret.left(), caret.right(), view.left(), view.right()),
                                      shift(caret.top(), caret.bottom(), view.top(), view.bottom())));
}

int TextField::positionAt(QPointF point) const {
  return fromShown(layout().positionAt(point - origin()));
}

QRectF TextField::caretRect(int position) const {
  // At the caret itself, the input method decides where within its composition the caret stands.
  const int shown = position == caret_ ? caret_ + compositionCaret_ : toShown(position);
  return layout().caretRect(shown).translated(origin());
}

QString TextField::linkAt(QPointF point) const {
  // Without runs there can be no link, so no layout is built; -1 lies in front of every run.
  const int character = runs_.empty() ? -1 : layout().characterAt(point - origin());
  for (const TextRun& run : runs_)
    if (character >= run.start && character < run.start + run.length) return run.link;
  return {};
}

void TextField::pointerMoved(PointerEvent& event) {
  setUseHandCursor(!linkAt(event.localPoint()).isEmpty());
}

void TextField::clicked(PointerEvent& event) {
  const QString link = linkAt(event.localPoint());
  // A click that leaves characters selected is taken as a selection, not as choosing the link.
  if (link.isEmpty() || anchor_ != caret_) return;
  if (dispatchEvent(*make<TextEvent>("link"_n, link))) System::instance().openInBrowser(link);
}

// --- painting ---

QRectF TextField::drawnBounds() const {
  const double overhang = pixelSize(format_.size) / 8.0;  // letters that lean over the edge
  return Node::drawnBounds().united(QRectF(QPointF(), ownSize()).adjusted(-overhang, 0, overhang, 0));
}

bool TextField::containsPoint(QPointF local) const {
  return QRectF(QPointF(), ownSize()).contains(local) || Node::containsPoint(local);
}

void TextField::paint(QPainter& painter) const {
  const QSizeF size = ownSize(), text = textSize();
  // The text starts one margin inside, so in a field 100 wide a text of 98 just fits and 99 is
  // clipped. Unclipped text saves the painter's state changes.
  const bool isCut =
      !scroll_.isNull() || text.width() > size.width() - margin || text.height() > size.height() - margin;
  if (!isCut) return paintText(painter);
  painter.save();
  painter.setClipRect(QRectF(QPointF(), size) & visibleRect(painter), Qt::IntersectClip);
  paintText(painter);
  painter.restore();
}

// Making a pen takes longer than setting one, and a page has few colours.
static const QPen& penOf(uint32_t color) {
  static QHash<uint32_t, QPen> pens;
  // Cleared before the lookup, since clearing afterwards would leave the reference below dangling.
  if (pens.size() > 100) pens.clear();
  QPen& pen = pens[color];
  if (pen.color() != toColor(color)) pen.setColor(toColor(color));
  return pen;
}

void TextField::paintText(QPainter& painter) const {
  const bool hasFocus = editor_ && editor_->hasFocus();
  const bool isSelected = hasFocus && anchor_ != caret_;
  const QBrush brush = fill_ ? fillBrush() : QBrush();
  if (isPlainLine() && !isSelected) {
    // In a room of 96, a line of 60 leaves 36 free: right alignment shifts it by 36, centring by
    // 18.
    const double free = std::max(0.0, room().width() - plainWidth_);
    const double offset = format_.align == TextAlign::Right    ? free
                          : format_.align == TextAlign::Center ? free / 2
                                                               : 0;
    if (fill_)
      painter.setPen(QPen(brush, 1));
    else
      painter.setPen(penOf(format_.color));
    face().paint(painter, origin() + QPointF(format_.indent + std::floor(offset), face().ascent()),
                 shownText(), format_);
  } else {
    // The range is filled in only with focus, so an unfocused field keeps its selection but does
    // not show it.
    TextLayout::Selection selection{.background = selectionBackground_, .color = selectedColor_};
    if (isSelected) {
      selection.begin = selectionBegin();
      selection.end = selectionEnd();
    }
    layout().paint(painter, origin(), selection, brush);
  }
  if (hasFocus && editor_->showsCaret()) painter.fillRect(caretRect(caret_), toColor(format_.color));
}

// The one that the fill begins a drawing with, over the whole field.
QBrush TextField::fillBrush() const {
  Drawing drawing;
  // Only begins the fill on a scratch drawing to obtain its brush; spanning the whole field, it
  // runs on across the letters and does not restart at each.
  fill_->begin(drawing, QRectF(QPointF(), ownSize()));
  return drawing.brush();
}

}  // namespace sarvik
