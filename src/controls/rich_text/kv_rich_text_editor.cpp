/*
 * Shows a template of rich text in which numbered placeholders are filled with live values, and
 * lets the template itself be edited. rawText_ holds the template, while the text area shows
 * either that or the filled text, depending on isEditing_. New values and their change events lead
 * to refresh(), which does nothing during editing. Ending an edit takes the area's text back as
 * the template before the values are filled in again. Border and tool colours can be set before
 * the formatting bar exists and are applied once it is created.
 */
#include "controls/rich_text/kv_rich_text_editor.h"

#include "core/class_info.h"
#include "dashboard/metadata/class_features.h"
#include "dashboard/metadata/property_features.h"
#include "inspector/editors/font_family_editor.h"
#include "live/values/value.h"
#include "runtime/application_mode.h"
#include "toolkit/application.h"

namespace sarvik {

KV_REGISTER(KvRichTextEditor, RichTextEditor, "com.tolvane.sarvik.components")
    .element("components", "KvRichTextEditor")
    .feature(DataBinder{.acceptedDataType = DataType::RealTime})
    .feature(InspectableClass{})
    .feature(MxLabel{"Rich Text Editor"})
    .feature(MxExcludeProperty{{"htmlText", "text", "showControlBar"}})
    .property("rawText", &KvRichTextEditor::rawText, &KvRichTextEditor::setRawText)
    .property("dataProvider", &KvRichTextEditor::dataProvider, &KvRichTextEditor::setDataProvider)
    .method("showEdit", &KvRichTextEditor::showEdit)
    .method("hideEdit", &KvRichTextEditor::hideEdit)
    .style("headerHeight", StyleType::Number, 0);

KvRichTextEditor::KvRichTextEditor() {
  setPercentWidth(100);
  setPercentHeight(100);
  setMinHeight(100);
  setShowControlBar(false);
  textArea().setMinHeight(25);
  textArea().setStyleName("richTextArea");
  textArea().setEditable(false);
  addEventListener("change"_n, {this, &KvRichTextEditor::edited});
}

void KvRichTextEditor::createChildren() {
  RichTextEditor::createChildren();
  setHtmlText(rawText_);
  refresh();
  callLater([this] { refresh(); });  // a document's bindings may come after its objects
  Application::instance().addEventListener("editModeEnabled"_n, {this, &KvRichTextEditor::showEdit});
  Application::instance().addEventListener("editModeDisabled"_n, {this, &KvRichTextEditor::hideEdit});
  // The events above only tell of later switches, so a mode that is already on has to be taken up
  // here.
  if (!isViewerMode() && isEditMode()) showEdit();
}

// --- template and values ---

QString KvRichTextEditor::substituteSarvikValue(const QString& text, const std::vector<Value>& values) {
  // With a first value formatted as 12.5, "%0% bar" becomes "12.5 bar". Numbers count all items of
  // the list, so an item of another type leaves its placeholder standing and does not shift the
  // rest. Escaping makes a "<" in a value appear as text.
  QString filled = text.isNull() ? QStringLiteral("") : text;
  for (size_t index = 0; index < values.size(); ++index)
    if (const auto* value = values[index].as<SarvikValue>())
      filled.replace(u'%' + QString::number(index) + u'%', value->formatedValue().toHtmlEscaped());
  return filled;
}

void KvRichTextEditor::setRawText(const QString& markup) {
  assign(rawText_, markup, "rawText"_n, [this] { setHtmlText(rawText_); });
}

void KvRichTextEditor::setDataProvider(const Ref<ObservableList>& values) {
  // Equal to the listener registered by an earlier call, which is how the old values can be
  // released below.
  const Listener changed(this, &KvRichTextEditor::refresh);
  for (const WeakRef<Object>& value : std::exchange(heard_, {}))
    if (value) value->removeEventListener("valueChanged"_n, changed);
  bool isAnswered = false;
  for (const Value& item : values ? values->toArray() : std::vector<Value>())
    if (auto* value = item.as<SarvikValue>()) {
      isAnswered = isAnswered || value->liveValue();
      value->addEventListener("valueChanged"_n, changed);
      heard_.emplace_back(value);
    }
  assign(values_, values, "dataProvider"_n);
  // Comes after the assignment, because refresh() reads values_.
  if (isAnswered) refresh();  // a reading that came before its binding may not change for hours
}

void KvRichTextEditor::refresh() {
  // Filling in values during an edit would replace the placeholders, and the readings would then
  // be stored as the template.
  if (values_ && !isEditing_) setHtmlText(substituteSarvikValue(rawText_, values_->toArray()));
}

// --- modes ---

void KvRichTextEditor::setEditing(bool editing) {
  if (std::exchange(isEditing_, editing) == editing) return;
  // Listeners called on the way may release the editor.
  const Ref<KvRichTextEditor> kept = this;
  setShowControlBar(editing);
  textArea().setEditable(editing);
  // The user edits the template with its placeholders, not the readings.
  if (editing) return setHtmlText(rawText_);
  // Has to come before refresh(), which would otherwise fill the old template and overwrite the
  // edit. isEditing_ is already false here, as refresh() requires.
  if (htmlText() != rawText_) setRawText(htmlText());
  refresh();
}

void KvRichTextEditor::edited() {
  // Stores the text without setting it on the area again, unlike setRawText(). In plain edit mode
  // the template is only taken over when editing ends.
  if (editableInViewer_ && isEditing_) assign(rawText_, htmlText(), "rawText"_n);
}

void KvRichTextEditor::editabilityChanged() {
  modeIsStale_ = true;
  invalidateProperties();
}

void KvRichTextEditor::commitProperties() {
  // The switch waits for this pass, so several changes before it cause one change of mode. Either
  // condition is enough for editing.
  if (std::exchange(modeIsStale_, false)) setEditing(editableInViewer_ || isEditMode());
  RichTextEditor::commitProperties();
}

// --- looks ---

void KvRichTextEditor::areaChanged() {
  textArea().setWordWrap(wordWrap_);
  textArea().setHorizontalScrollPolicy(kvHorizontalScrollPolicy_);
  textArea().setVerticalScrollPolicy(kvVerticalScrollPolicy_);
}

// As defaults: they follow from the properties and are not saved besides.
void KvRichTextEditor::borderChanged() {
  // From now on colorBar() applies the border colour; before that it leaves the bar's own look
  // alone.
  hasOwnBorder_ = true;
  setDefaultStyle("borderColor"_n, borderColor_);
  setDefaultStyle("borderAlpha"_n, borderAlpha_);
  for (const Name side :
       {"borderThicknessLeft"_n, "borderThicknessTop"_n, "borderThicknessRight"_n, "borderThicknessBottom"_n})
    setDefaultStyle(side, borderWidth_ > 0 ? borderWidth_ : 0);
  styleChanged({});
  textArea().setStyle("borderColor"_n, borderColor_);
  // Without a bar nothing is lost: formattingBarCreated() colours it later from the same members.
  if (formattingBar()) colorBar(*formattingBar());
}

void KvRichTextEditor::toolColorsChanged() {
  hasOwnToolColors_ = true;
  if (formattingBar()) colorBar(*formattingBar());
}

void KvRichTextEditor::defaultColorChanged() {
  textArea().setStyle("color"_n, defaultTextColor_);
  if (formattingBar()) formattingBar()->colorPicker().setSelectedColor(defaultTextColor_);
}

void KvRichTextEditor::formattingBarCreated(FormattingBar& bar) {
  for (Button* button : {&bar.boldButton(), &bar.italicButton(), &bar.underlineButton(), &bar.bulletButton()})
    button->setStyleName("richTextButton");
  bar.setFontFamilies(FontFamilyEditor::getFontLists());
  bar.colorPicker().setSelectedColor(defaultTextColor_);
  colorBar(bar);
}

// Used both when a colour changes and when the bar is created, so it works from the members alone
// and can be repeated.
void KvRichTextEditor::colorBar(FormattingBar& bar) const {
  if (hasOwnBorder_) {
    bar.setStyle("borderColor"_n, borderColor_);
    for (const Ref<Rule>& separator : bar.separators()) separator->setStyle("strokeColor"_n, borderColor_);
  }
  if (!hasOwnToolColors_) return;
  for (Component* tool :
       std::array<Component*, 3>{&bar.linkTextInput(), &bar.fontSizeCombo(), &bar.fontFamilyCombo()}) {
    tool->setStyle("color"_n, textColor_);
    tool->setStyle("disabledColor"_n, disabledTextColor_);
  }
}

}  // namespace sarvik
