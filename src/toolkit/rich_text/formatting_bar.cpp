/*
 * Builds a row of tools and ties them to a text area in both directions. Towards the tools,
 * showSelection() reads the look at the selection and sets each of them. Towards the text, a
 * tool's event ends in changeSelection(), alignParagraphs() or setBullets(), which edit the text
 * field and finish with changed(). The area is held weakly and may be absent from the start, so
 * each of these paths checks it first.
 */
#include "toolkit/rich_text/formatting_bar.h"

#include "core/class_info.h"
#include "core/list_of.h"
#include "core/numbers.h"
#include "toolkit/design/glyph.h"
#include "toolkit/layout/flow_layout.h"

namespace sarvik {

KV_REGISTER(FormattingBar, ControlBar, "")
    .style("horizontalGap", StyleType::Number, 3)
    .style("verticalGap", StyleType::Number, 4)
    .style("paddingLeft", StyleType::Number, 6)
    .style("paddingRight", StyleType::Number, 6)
    .style("paddingTop", StyleType::Number, 6)
    .style("paddingBottom", StyleType::Number, 6);

namespace {

constexpr double toolSide = 32, toolGlyph = 18;

}  // namespace

FormattingBar::FormattingBar(TextArea* area) : area_(area) {
  setLayout(std::make_unique<FlowLayout>());
  setPercentWidth(100);
  setHorizontalScrollPolicy(QStringLiteral("off"));
  setVerticalScrollPolicy(QStringLiteral("off"));
  addFontTools();
  addSeparator();
  addParagraphTools();
  addSeparator();
  link_ = add(make<TextInput>());
  link_->setPrompt(QStringLiteral("http://"));
  link_->setToolTip(QStringLiteral("Link"));
  link_->setWidth(140);
  link_->addEventListener("enter"_n, Listener(this, [this](Event&) {
                            changeSelection([this](TextLook& look) {
                              // Underlining follows the link only where the link really changes,
                              // so Enter on an unchanged one keeps an underline that was set or
                              // removed by hand.
                              if (look.link != link_->text())
                                look.format.underline = !link_->text().isEmpty();
                              look.link = link_->text();
                            });
                          }));
  for (Node* tool : getChildren()) tool->setHeight(toolSide);
  // The tools wrap, so another width can mean another number of rows and thus another height.
  addEventListener("resize"_n, Listener(this, &FormattingBar::invalidateSize));
  if (!area) return;
  // After these the selection or the look at the caret may be different.
  for (const Name event : {"mouseUp"_n, "keyUp"_n, "valueCommit"_n})
    area->addEventListener(event, {this, &FormattingBar::showSelection});
}

void FormattingBar::addFontTools() {
  family_ = add(make<ComboBox>());
  family_->setWidth(130);
  // Needs family_ to be set already, because it reads the text shown there.
  setFontFamilies({"Arial", "Courier", "Times New Roman", "Verdana"});
  family_->addEventListener("change"_n, Listener(this, [this](Event&) {
                              changeSelection([this](TextLook& look) { look.format.face = family_->text(); });
                            }));
  size_ = add(make<ComboBox>());
  size_->setWidth(66);
  size_->setDataProvider(
      make<List>(std::vector<Value>{8, 9, 10, 11, 12, 14, 16, 18, 20, 24, 28, 36, 48, 72}));
  size_->addEventListener(
      "change"_n, Listener(this, [this](Event&) {
        changeSelection([this](TextLook& look) { look.format.size = size_->value().toNumber(); });
      }));
  // The pointer to member picks the flag, so that one function serves all three styles.
  auto addStyle = [this](Glyph glyph, const QString& toolTip, bool TextFormat::*style) {
    return addToggle(glyphIcon(glyph, toolGlyph), toolTip, [this, style](bool on) {
      changeSelection([=](TextLook& look) { look.format.*style = on; });
    });
  };
  bold_ = addStyle(Glyph::Bold, QStringLiteral("Bold"), &TextFormat::bold);
  italic_ = addStyle(Glyph::Italic, QStringLiteral("Italic"), &TextFormat::italic);
  underline_ = addStyle(Glyph::Underline, QStringLiteral("Underline"), &TextFormat::underline);
  color_ = add(make<ColorPicker>());
  color_->setWidth(toolSide);
  color_->addEventListener(
      "change"_n, Listener(this, [this](Event&) {
        changeSelection([this](TextLook& look) { look.format.color = color_->selectedColor(); });
      }));
}

void FormattingBar::addParagraphTools() {
  const std::pair<Glyph, const char*> aligns[] = {{Glyph::AlignLeft, "Align left"},
                                                  {Glyph::AlignCenter, "Center"},
                                                  {Glyph::AlignRight, "Align right"},
                                                  {Glyph::Justify, "Justify"}};
  for (const auto& [glyph, toolTip] : aligns) {
    // Taken before the button is appended, so each button's index equals its TextAlign value.
    // alignButton() and showSelection() index by that value, hence the array above has to keep the
    // order of the enum.
    const auto align = TextAlign(aligns_.size());
    // The toggle's state is ignored: pressing the lit button applies the same alignment again, and
    // showSelection() then lights it once more.
    aligns_.push_back(addToggle(glyphIcon(glyph, toolGlyph), QString::fromLatin1(toolTip),
                                [this, align](bool) { alignParagraphs(align); }));
  }
  bullet_ = addToggle(glyphIcon(Glyph::Bullets, toolGlyph), QStringLiteral("Bullets"),
                      [this](bool on) { setBullets(on); });
}

Ref<Button> FormattingBar::addToggle(const Value& icon, const QString& toolTip,
                                     std::function<void(bool)> turned) {
  Button* button = add(make<Button>());
  button->setToggle(true);
  button->setIcon(icon);
  button->setToolTip(toolTip);
  button->setWidth(toolSide);
  button->setMinWidth(0);
  button->setStyle("paddingLeft"_n, 0);
  button->setStyle("paddingRight"_n, 0);
  button->addEventListener("change"_n, Listener(this, [button, turned = std::move(turned)](Event&) {
                             turned(button->selected());
                           }));
  return button;
}

void FormattingBar::addSeparator() {
  Rule* rule = add(make<Rule>());
  rule->setDirection(RuleDirection::Vertical);
  rule->setWidth(9);
  separators_.emplace_back(rule);
}

void FormattingBar::setFontFamilies(const QStringList& families) {
  const QString shown = family_->text();
  family_->setDataProvider(listOf(families));
  family_->setText(families.contains(shown) ? shown : QString());
}

// --- the selection ---

void FormattingBar::showSelection() {
  if (!area_) return;
  const TextField& field = area_->textField();
  const TextLook look = field.lookAtSelection();
  family_->setText(look.format.face);
  size_->setText(numberToText(look.format.size));
  bold_->setSelected(look.format.bold);
  italic_->setSelected(look.format.italic);
  underline_->setSelected(look.format.underline);
  color_->setSelectedColor(look.format.color);
  link_->setText(look.link);
  const int start = selectedParagraphs().first;
  // Alignment belongs to the paragraph, so it is read from the first character of the first
  // selected one. When that paragraph is empty at the end of the text there is no such character,
  // and the look at the selection stands in.
  const TextAlign align = (start < field.length() ? field.lookAt(start) : look).format.align;
  for (size_t index = 0; index < aligns_.size(); ++index) aligns_[index]->setSelected(index == size_t(align));
  bullet_->setSelected(QStringView(field.text()).sliced(start).startsWith(listBullet));
}

// From the start of the first paragraph touched to the end of the last, without its newline. In
// "ab\ncd\nef" a caret at 4 gives {3, 5}. A beginning of 0 is handled apart because lastIndexOf()
// takes -1 as the last character and would search the whole text.
std::pair<int, int> FormattingBar::selectedParagraphs() const {
  const TextField& field = area_->textField();
  const int begin = field.selectionBegin(), end = int(field.text().indexOf(u'\n', field.selectionEnd()));
  return {begin == 0 ? 0 : int(field.text().lastIndexOf(u'\n', begin - 1)) + 1,
          end < 0 ? field.length() : end};
}

void FormattingBar::changeSelection(const std::function<void(TextLook&)>& change) {
  if (!area_) return;
  area_->textField().changeLooks(area_->selectionBegin(), area_->selectionEnd(), change);
  changed();
}

void FormattingBar::alignParagraphs(TextAlign align) {
  if (!area_) return;
  const auto [begin, end] = selectedParagraphs();
  // One more than the end takes in the newline that closes the last paragraph, so it carries the
  // same alignment.
  area_->textField().changeLooks(begin, end + 1, [align](TextLook& look) { look.format.align = align; });
  changed();
}

void FormattingBar::setBullets(bool shown) {
  const Ref<TextArea> area = area_.get();
  if (!area) return;
  TextField& field = area->textField();
  auto [start, end] = selectedParagraphs();
  // The paragraphs are copied before the first edit, while `start` follows the text as it changes.
  // An empty paragraph counts as one too and gets a bullet.
  for (const QString& paragraph : field.text().mid(start, end - start).split(u'\n')) {
    const int had = paragraph.startsWith(listBullet) ? int(listBullet.size()) : 0;
    const QString bullet = shown ? listBullet.toString() : QString();
    // Selects the bullet that is there, if any, and puts the new one or nothing in its place, so a
    // mixed selection does not end up with double bullets.
    field.setSelection(start, start + had);
    field.insertAtCaret(bullet);
    // On to the next paragraph, the 1 being the newline. With a bullet of two characters, "abc" at
    // 0 grows to five and the next one starts at 6.
    start += int(paragraph.size() + bullet.size()) - had + 1;
  }
  // The last step went one past the final paragraph, so this leaves the caret at its end.
  field.setSelection(start - 1, start - 1);
  changed();
}

// The common end of each edit. The tools are up to date and the text has the focus again before
// listeners of "change" run; the strong reference keeps the area alive while they do.
void FormattingBar::changed() {
  const Ref<TextArea> area = area_.get();
  if (!area) return;
  showSelection();
  area->setFocus();
  area->dispatch("change"_n);
}

}  // namespace sarvik
