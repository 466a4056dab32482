/*
 * Connects a container with the runtime that renders its markup. setMxml() empties the stage, has
 * the runtime render through the deserializer and then announces the change. A render error
 * becomes a card among the chrome, which layoutChrome() sizes and centres. Member access looks at
 * the container first and falls back to the runtime's internal document.
 */
#include "kvml/stage_container.h"

#include "core/class_info.h"
#include "kvml/markup/kvml_deserializer.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/design/design.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(StageContainer, Container, "")
    .dynamic()
    .implements<IKVMLStageContainer>()
    .property("mxml", &StageContainer::mxml, &StageContainer::setMxml)
    .everyWrite()
    .property("async", &StageContainer::async, &StageContainer::setAsync)
    .event("KVML_DESERIALIZATION_START")
    .event("KVML_DESERIALIZATION_PROGRESS")
    .event("KVML_DESERIALIZATION_END")
    .event("deserializationComplete");

// The runtime is built first and gets a stage whose other fields do not exist yet, so its
// constructor must not use them.
StageContainer::StageContainer()
    : runtime_(make<KVMLRuntime>(*this)), deserializer_(make<KVMLDeserializer>()) {
  setDocument(&runtime_->internalDocument());
}

void StageContainer::setMxml(const QString& markup) {
  const Ref<StageContainer> self = this;  // a listener may drop the stage
  // Copied before clearStage() empties mxml_, so that the announcement can still tell the former
  // markup.
  const QString old = mxml_;
  clearStage();
  mxml_ = markup;
  if (!markup.isEmpty()) runtime_->renderContent(markup, *deserializer_);
  announce("mxml"_n, old, mxml_);
}

void StageContainer::clearStage() {
  const Ref<StageContainer> self = this;
  runtime_->clearStage();
  mxml_ = QString();
  showRenderError({});
}

// Null text only takes the card away, while empty text that is not null still shows one. The
// former card goes first, so there is one at most.
void StageContainer::showRenderError(const QString& text) {
  renderError_ = text;
  if (errorText_) removeChrome(std::exchange(errorText_, nullptr));
  if (text.isNull()) return;
  // On a ground of its own: that of the stage may have any colour.
  const auto card = make<VBox>();
  card->setStyle("backgroundColor"_n, Design::surface);
  card->setStyle("cornerRadius"_n, Design::gap);
  card->setHorizontalScrollPolicy("off");
  card->setVerticalScrollPolicy("off");
  Design::pad(*card, {Design::margin, Design::margin, Design::margin, Design::margin});
  // The title must stay the first child, because layoutChrome() finds it by index 0.
  card->add(Design::paragraph(errorTitle(), "title"));
  card->add(Design::paragraph(text, "hint"));
  errorText_ = addChrome(card);
  invalidateDisplay();
}

void StageContainer::layoutChrome(QSizeF size) {
  Container::layoutChrome(size);
  if (!errorText_) return;
  constexpr double widest = 480, littleRoom = 160;
  // An include may be low, and the reason says more than the title.
  auto& title = static_cast<Component&>(*static_cast<Container&>(*errorText_).getChildAt(0));
  setShown(title, size.height() >= littleRoom);
  // The lower bound keeps the width from going negative on a stage narrower than two gaps. The
  // width is set before the preferred height is read for the actual size, and that height is cut
  // to the stage's.
  errorText_->setWidth(std::clamp(size.width() - 2 * Design::gap, 0.0, widest));
  errorText_->setActualSize(errorText_->width(), std::min(errorText_->preferredHeight(), size.height()));
  // Rounding puts the card on whole coordinates: 480 wide on a stage of 1001, it goes to 261 and
  // not 260.5.
  errorText_->move(std::round((size.width() - errorText_->width()) / 2),
                   std::round((size.height() - errorText_->height()) / 2));
}

// --- the document's objects by id ---

bool StageContainer::hasMember(Name name) const {
  return Container::hasMember(name) || runtime_->internalDocument().hasMember(name);
}

Value StageContainer::get(Name name) const {
  return Container::hasMember(name) ? Container::get(name) : runtime_->internalDocument().get(name);
}

bool StageContainer::set(Name name, const Value& value) {
  return Container::hasMember(name) ? Container::set(name, value)
                                    : runtime_->internalDocument().set(name, value);
}

// Goes to the document alone, as keys() does: the container's own members are neither removed nor
// listed.
bool StageContainer::remove(Name name) {
  return runtime_->internalDocument().remove(name);
}

std::vector<Name> StageContainer::keys() const {
  return runtime_->internalDocument().keys();
}

}  // namespace sarvik
