/*
 * Shows pages one at a time and gives them a shared transition as their show and hide effects. A
 * new effect name makes a new transition, while the other settings adjust the present one. Handing
 * it to the pages waits for the commit pass, but a page added later gets it at once. While effects
 * are disabled, as the design switch demands, the pages carry none.
 */
#include "containers/kv_view_stack.h"

#include "core/known_words.h"
#include "toolkit/effects/easing.h"

namespace sarvik {

KV_REGISTER(KvViewStack, ViewStack, "com.tolvane.sarvik.components")
    .element("components", "KvViewStack")
    .feature(KnownWords{"effectName", [] { return KvViewStackEffects::effectString().split(u','); }})
    .feature(KnownWords{"effectEasing", [] { return KvViewStackEffects::easingString().split(u','); }})
    .include(addStackMembers)
    .property("effectNumColumn", &KvViewStack::effectNumColumn, &KvViewStack::setEffectNumColumn)
    .member("effectDisabled")
    .bindingOnly();

QString KvViewStackEffects::effectString() {
  QString names = QStringLiteral("none");
  for (const char* name : enumTexts(PageMotion())) names += u',' + QLatin1String(name);
  return names;
}

QString KvViewStackEffects::easingString() {
  QString names = QStringLiteral("default");
  for (const QString& name : easingNames())
    if (name.endsWith(u".easeIn")) names += QStringLiteral(",%1In,%1Out,%1InOut").arg(name.chopped(2));
  return names;
}

namespace {

// None takes it off.
void giveTransition(Node* child, PageTransition* transition) {
  auto* page = dynamic_cast<Component*>(child);
  if (!page) return;
  // The same object serves both triggers and all pages, so stopping it once is enough wherever a
  // page leaves or the effect changes.
  for (Name trigger : {"showEffect"_n, "hideEffect"_n}) {
    if (transition)
      page->setStyle(trigger, transition);
    else
      page->clearStyle(trigger);
  }
}

}  // namespace

KvViewStack::KvViewStack() {
  // The event only tells of later changes, so the present state is read here.
  followDesignSwitch();
  NavigationManagerAdapter::instance().addEventListener("designEnabled_changed"_n,
                                                        {this, &KvViewStack::followDesignSwitch});
}

KvViewStack::~KvViewStack() {
  clearAll();
}

void KvViewStack::followDesignSwitch() {
  setEffectDisabled(NavigationManagerAdapter::navigationManager()->designEnabled());
}

void KvViewStack::removeChangeWatcher() {
  WithStackMachinery::removeChangeWatcher();
  NavigationManagerAdapter::instance().removeEventListener("designEnabled_changed"_n,
                                                           {this, &KvViewStack::followDesignSwitch});
  if (transition_) transition_->stop();
}

// --- the transition ---

void KvViewStack::setEffectNumColumn(int count) {
  // Less than one column is raised to one: 0 becomes 1.
  assign(effectNumColumn_, std::max(count, 1), "effectNumColumn"_n, [this] { adjustTransition(); });
}

void KvViewStack::makeTransition() {
  // The pages still hold the old transition until the next commit, so it must not go on running.
  if (transition_) transition_->stop();
  // "none" and unknown names give no motion. transition_ is then null, and the commit takes the
  // effects off the pages.
  const std::optional<PageMotion> motion = enumFromText<PageMotion>(effectName_);
  transition_ = motion ? make<PageTransition>() : nullptr;
  if (motion) transition_->setMotion(*motion);
  adjustTransition();
  transitionChanged();
}

void KvViewStack::adjustTransition() {
  if (!transition_) return;
  transition_->setDuration(effectDuration_);
  transition_->setEasing(effectEasing_);
  transition_->setNumColumns(effectNumColumn_);
  // The two directions are kept apart, so that switching between motions loses neither. Every
  // motion but List takes the slide direction.
  transition_->setDirection(transition_->motion() == PageMotion::List ? listEffectDirection_
                                                                      : slideEffectDirection_);
}

void KvViewStack::transitionChanged() {
  transitionChanged_ = true;
  invalidateProperties();
}

// Before the selection: a page that is asked for together with a transition comes with that one.
void KvViewStack::commitProperties() {
  if (std::exchange(transitionChanged_, false))
    for (Node* page : getChildren()) giveTransition(page, effectDisabled_ ? nullptr : transition_.get());
  WithStackMachinery::commitProperties();
}

// --- pages ---

Node* KvViewStack::addChildAt(Node* child, int index) {
  WithStackMachinery::addChildAt(child, index);
  // A page that only changes its place may have lost its effects in removeChild on the way, and
  // gets them back here. Without a transition this clears them.
  if (!effectDisabled_) giveTransition(child, transition_);
  return child;
}

Ref<Node> KvViewStack::removeChild(Node* child) {
  // A child of another parent is handed back before anything is touched, or it would lose effects
  // that are not from this stack.
  if (getChildIndex(child) < 0) return child;
  const Ref<Node> kept = child;
  // The transition may be running on the very page that leaves.
  if (transition_) transition_->stop();
  giveTransition(child, nullptr);
  return WithStackMachinery::removeChild(child);
}

}  // namespace sarvik
