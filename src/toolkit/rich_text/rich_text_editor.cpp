/*
 * Puts a text area into a panel, passes on its events as the panel's own and adds or removes the
 * formatting bar as space allows. layoutChrome() notices that the bar should come or go, and
 * commitProperties() then does it.
 */
#include "toolkit/rich_text/rich_text_editor.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(RichTextEditor, Panel, "")
    .element("mxcontrols", "RichTextEditor")
    .property("htmlText", &RichTextEditor::htmlText, &RichTextEditor::setHtmlText)
    .property("text", &RichTextEditor::text, &RichTextEditor::setText)
    .bindingOnly()
    .event("change");

RichTextEditor::RichTextEditor() : area_(make<TextArea>()) {
  area_->setHtmlText(QStringLiteral(""));
  area_->setDefaultStyle("borderStyle"_n, "none");
  area_->setDefaultStyle("backgroundAlpha"_n, 0);
  area_->setDefaultStyle("focusThickness"_n, 0);
  area_->addEventListener("change"_n, Listener(this, [this](Event&) { dispatch("change"_n); }));
  // The texts live in the area alone, so its changes are announced again here for bindings to the
  // editor.
  area_->addEventListener(
      "propertyChange"_n, Listener(this, [this](Event& event) {
        const auto* change = dynamic_cast<PropertyChangeEvent*>(&event);
        if (change && (change->property() == "htmlText"_n || change->property() == "text"_n))
          announce(change->property(), change->oldValue(), change->newValue());
      }));
  area_->addEventListener("link"_n, Listener(this, [this](Event& event) {
                            if (area_->editable()) event.preventDefault();  // the tap places the caret
                          }));
  addChrome(area_);
}

void RichTextEditor::commitProperties() {
  Panel::commitProperties();
  // Made once and kept when it is taken out, so the hook runs a single time.
  if (wantsBar() && !bar_) {
    bar_ = make<FormattingBar>(area_);
    formattingBarCreated(*bar_);
  }
  if (wantsBar() == hasBar()) return;
  if (hasBar()) {
    Panel::removeChild(bar_);
    return;
  }
  addChild(bar_);
  invalidateLayout();
  callLater([this] { bar_->showSelection(); });
}

void RichTextEditor::measure() {
  Panel::measure();
  constexpr double width = 325, height = 300, leastWidth = 40;
  const Edges edges = borderMetrics();
  // The least height leaves out the bar, which gives way when space is short.
  setMeasured(width, height, leastWidth, edges.top + area_->minHeight() + edges.bottom);
}

void RichTextEditor::layoutChrome(QSizeF size) {
  Panel::layoutChrome(size);
  // Remembering the size keeps the bar from coming back at once into the room that its removal
  // frees, and so from flickering in and out. At another size it is tried again.
  if (hasBar() && contentSize().height() < area_->minHeight()) crampedSize_ = size;
  if (wantsBar() != hasBar()) invalidateProperties();
  const Edges edges = viewMetricsAndPadding();
  area_->setActualSize(contentSize().width(), contentSize().height());
  area_->move(edges.left, edges.top);
}

}  // namespace sarvik
