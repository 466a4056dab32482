/*
 * Writes typed text into the property behind the text's binding, and keeps the answer to that
 * writing from changing the field under the user's hands. The "change" and "enter" listeners call
 * writeBack(), which records in written_ what the property then holds. setText() uses that through
 * isEcho() to park an answer in echo_, and focusLeft() finally shows it.
 */
#include "controls/text/kv_text_input.h"

#include <QScopedValueRollback>

#include "controls/text/text_widgets.h"
#include "core/class_info.h"
#include "dashboard/contracts/idata_map.h"
#include "dashboard/metadata/property_features.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "px/labels/px_label.h"
#include "sheets/model/table_data.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(KvTextInput, TextInput, "com.tolvane.sarvik.components")
    .element("components", "KvTextInput")
    .feature(PxLabel::textBinder())
    .feature(InspectableClass{})
    .feature(MxLabel{"Text Input"})
    .feature(KvComponentEvents{{"change", "enter"}})
    .member("modifyBindingSource")
    .with(PropertyEnumeration{"null,on change,on enter"})
    .style("verticalAlign", StyleType::Text);

KvTextInput::KvTextInput() {
  addEventListener("change"_n, Listener(this, [this](Event&) {
                     if (modifyBindingSource_ == ON_CHANGE) writeBack();
                   }));
  addEventListener("enter"_n, Listener(this, [this](Event&) {
                     if (modifyBindingSource_ == ON_ENTER) writeBack();
                   }));
  addEventListener("focusOut"_n, {this, &KvTextInput::focusLeft});
}

void KvTextInput::switchMask() {
  mask_ = allowNumberOnly_ ? make<NumberMask>(*this) : nullptr;
}

double KvTextInput::lineOffset(double freeHeight) const {
  return verticalShift(*this, freeHeight);
}

IPropertyValue* KvTextInput::boundProperty() const {
  const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(this, "text"_n);
  const auto* map = binding ? dynamic_cast<IDataMap*>(binding->source()) : nullptr;
  auto* property = map ? dynamic_cast<IPropertyValue*>(map->sarvikValue()) : nullptr;
  // Null unless the text is bound through a data map to a property that has both a target and a
  // field; writeBack() then does nothing.
  return property && property->target() && property->field() ? property : nullptr;
}

void KvTextInput::writeBack() {
  const IPropertyValue* property = boundProperty();
  // Setting the property can bring a further "change" while isWriting_ is set, and that one must
  // not write again.
  if (!property || isWriting_) return;
  const Ref<KvTextInput> kept = this;
  const Ref<Object> target = property->target();
  const Name field = property->field();
  if (target->get(field).as<KvTableData>()) return;  // a column is read from it; no text can take its place
  const QScopedValueRollback writing(isWriting_, true);
  target->set(field, text());
  // Read back rather than taken from text(), because the target may hold the value in another form
  // than the one written.
  written_ = target->get(field);
}

bool KvTextInput::isEcho(const QString& text) const {
  if (modifyBindingSource_ != ON_CHANGE || !stage() || stage()->focus() != this) return false;
  // Whatever arrives during the writing counts as its answer, even if the text differs: when "1."
  // comes back as "1", the user keeps the point just typed.
  if (isWriting_) return true;
  const IPropertyValue* property = written_ ? boundProperty() : nullptr;
  // After the writing, a text is an echo only while the property still holds the recorded value
  // and the binding yields this very text. A change from elsewhere fails the test and is shown at
  // once.
  return property && same(property->target()->get(property->field()), *written_) &&
         KVMLBindingUtils::getBindingDescriptor(this, "text"_n)->sourceValue().toText() == text;
}

void KvTextInput::setText(const QString& text) {
  echo_.reset();
  if (isEcho(text))
    echo_ = text;
  else
    TextInput::setText(text);
}

void KvTextInput::focusLeft() {
  written_.reset();
  // Calls the base setter directly, so the parked text is not tested for an echo again.
  if (const auto echo = std::exchange(echo_, std::nullopt)) TextInput::setText(*echo);
}

}  // namespace sarvik
