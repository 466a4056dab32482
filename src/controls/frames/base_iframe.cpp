/*
 * Drives a web page that shows either a remote address or local markup. Setters only store values
 * and mark what changed; commitProperties then loads the address or markup and gathers the
 * mediators' answers, and updateDisplay applies these to the page's visibility and stacking. A
 * remote address may first need a login, in which case loading waits for the login manager's
 * event. createChildren subscribes to that manager and adds the mediators, and onDeleted undoes
 * both.
 */
#include "controls/frames/base_iframe.h"

#include <QDebug>

#include "controls/frame_watchers/mouse_over_mediator.h"
#include "controls/frames/frame_notice.h"
#include "controls/pages/object_and_embed_tag_rewriter.h"
#include "core/class_info.h"
#include "core/error.h"
#include "core/known_words.h"
#include "dashboard/documents/document_password.h"
#include "dashboard/metadata/property_features.h"
#include "environment/login/auto_login_manager.h"
#include "platform/page_bridge.h"
#include "runtime/texts/url_util.h"

namespace sarvik {

KV_REGISTER(BaseIFrame, Canvas, "com.tolvane.sarvik.components.iframe")
    .feature(knownWords("autoLoginType", BaseIFrame::AT_NONE, BaseIFrame::AT_RAZORUD_AX,
                        BaseIFrame::AT_NATIVE_RAZORUD_AX, BaseIFrame::AT_SKYSPARK))
    .property("source", &BaseIFrame::source, &BaseIFrame::setSource)
    .changes("sourceChange")
    .with(PropertyType{"URLOrdBrowserEditor"})
    .property("actualSource", &BaseIFrame::actualSource)
    .changes("sourceChange")
    .property("html", &BaseIFrame::html, &BaseIFrame::setHtml)
    .changes("htmlChange")
    .with(PropertyType{"TextAreaEditor"})
    .property("type", &BaseIFrame::type, &BaseIFrame::setType)
    .changes("typeChange")
    .with(PropertyEnumeration{"remote,local"})
    .property("autoLoginType", &BaseIFrame::autoLoginType, &BaseIFrame::setAutoLoginType)
    .changes("autoLoginTypeChange")
    .property("auth", &BaseIFrame::auth, &BaseIFrame::setAuth)
    .changes("authChange")
    .bindingOnly()
    .with(DocumentPassword::Holder{"source"})
    .property("allowScrolling", &BaseIFrame::allowScrolling, &BaseIFrame::setAllowScrolling)
    .silent()
    .property(
        "forceReload", [](const BaseIFrame&) { return Value(); },
        [](BaseIFrame& frame, const Value&) { frame.forceReload(); })
    .everyWrite()
    .bindingOnly();

BaseIFrame::BaseIFrame() {
  for (Component* filling : std::initializer_list<Component*>{this, page_}) {
    filling->setPercentWidth(100);
    filling->setPercentHeight(100);
  }
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  page_->setId("id_webPage");
  page_->addEventListener(WebPage::IFRAME_DELETED, {this, &BaseIFrame::onDeleted});
  page_->addEventListener("containAppletChange"_n, {this, &BaseIFrame::appletChanged});
}

void BaseIFrame::createChildren() {
  Canvas::createChildren();
  addChild(page_);
  // The notice exists only where the page bridge is unavailable, so later uses test it for null.
  if (!PageBridge::instance().available()) notice_ = addChrome(make<FrameNotice>());
  for (Name type : {AutoLoginSuccessEvent::AUTO_LOGIN_SUCCESS, AutoLoginFailureEvent::AUTO_LOGIN_FAILURE})
    AutoLoginManager::instance().addEventListener(type, {this, &BaseIFrame::loginEnded});
  addMediators();
  addHtmlRewriters();
}

void BaseIFrame::onDeleted() {
  clearMediators();
  // The login manager is shared by the frames and would otherwise go on calling this one.
  for (Name type : {AutoLoginSuccessEvent::AUTO_LOGIN_SUCCESS, AutoLoginFailureEvent::AUTO_LOGIN_FAILURE})
    AutoLoginManager::instance().removeEventListener(type, {this, &BaseIFrame::loginEnded});
}

// --- members ---

void BaseIFrame::markChanged(bool& mark) {
  mark = true;
  invalidateProperties();
}

void BaseIFrame::setSource(const QString& address) {
  const bool isWhole = address.isNull() || URLUtil::isHttpURL(address) || address.startsWith(u"file:///");
  const QString whole = isWhole ? address : u"http://"_qs + address;
  loadSource(whole, whole);
}

void BaseIFrame::loadSource(const QString& stored, const QString& actual) {
  // If the actual address is unchanged, only the stored text is replaced and the page is not
  // loaded again. The force flag is read first, so it is used up by this call whatever the
  // addresses are.
  if (!std::exchange(isReloadForced_, false) && actual == actualSource_) return renameSource(stored);
  source_ = stored;
  // Both addresses are in place before the event goes out, so a listener reads a matching pair.
  actualSource_ = actual;
  markChanged(changed_.source);
  dispatch("sourceChange"_n);
}

void BaseIFrame::renameSource(const QString& stored) {
  if (stored == source_) return;
  source_ = stored;
  dispatch("sourceChange"_n);
}

void BaseIFrame::forceReload() {
  if (source_.isEmpty()) return;
  isReloadForced_ = true;
  // The flag gets the unchanged address past the comparison in loadSource. The copy keeps the
  // argument independent of source_, which is assigned on the way.
  setSource(QString(source_));
}

void BaseIFrame::setHtml(const QString& markup) {
  assign(html_, markup.isNull() ? QStringLiteral("") : markup, "html"_n,
         [this] { markChanged(changed_.html); });
}

void BaseIFrame::setType(const QString& type) {
  // Any other word is refused before the member is touched.
  if (type != TYPE_LOCAL && type != TYPE_REMOTE) throw Error(u"Invalid type '%1'"_qs.arg(type));
  // Marks the content of the new type, so that the page is filled from it even if that content was
  // set long ago.
  assign(type_, type, "type"_n,
         [this] { markChanged(type_ == TYPE_LOCAL ? changed_.html : changed_.source); });
}

void BaseIFrame::setAutoLoginType(const QString& type) {
  assign(autoLoginType_, type, "autoLoginType"_n, [this] { loginChanged(); });
}

void BaseIFrame::setAuth(const QString& token) {
  assign(auth_, token, "auth"_n, [this] { loginChanged(); });
}

void BaseIFrame::setAllowScrolling(bool allow) {
  page_->setAllowScrolling(allow);
}

void BaseIFrame::setVisible(bool visible) {
  Canvas::setVisible(visible);
  // The page's visibility is set in updateDisplay, so a new pass is needed to carry this over.
  invalidateDisplay();
}

// --- passes ---

void BaseIFrame::commitProperties() {
  Canvas::commitProperties();
  // Keeps the frame alive to the end of the pass, whatever the calls below release.
  const Ref<Object> self(this);
  if (notice_) notice_->tellOf(type_ == TYPE_REMOTE ? actualSource_ : QString());
  // Marks of the type not in use stay set: markup given to a remote frame waits until the type
  // becomes local.
  if (type_ == TYPE_REMOTE && (changed_.source || changed_.login)) {
    changed_.login = false;
    // A new address first clears the page's source, so the old one does not stand while a login is
    // pending. A change of login alone skips this.
    if (std::exchange(changed_.source, false)) page_->setSource({});
    logInAndLoad();
  }
  if (type_ == TYPE_LOCAL && std::exchange(changed_.html, false)) page_->setHtml(rewrittenHtml() + "");
  // The answers are kept in members, so a mere layout pass does not ask the mediators again.
  if (std::exchange(changed_.visibility, false)) shouldBeVisible_ = updatedShouldBeVisible();
  if (std::exchange(changed_.stacking, false)) isInBackground_ = updatedShouldShowInBackground();
  invalidateDisplay();
}

void BaseIFrame::updateDisplay(QSizeF size) {
  Canvas::updateDisplay(size);
  if (notice_) notice_->setActualSize(size.width(), size.height());
  // Both must hold: a hidden frame hides its page even if no mediator objects.
  page_->setVisible(visible() && shouldBeVisible_);
  page_->setZIndex(isInBackground_ ? WebPage::behind : WebPage::inFront);
  // The background colour is passed on for local markup only.
  if (type_ != TYPE_LOCAL) return;
  const double ground = getStyle("backgroundColor"_n).isNone() ? unset : double(color("backgroundColor"_n));
  if (!same(ground, page_->bgColor())) page_->setBgColor(ground);
}

// --- the login ---

void BaseIFrame::loginChanged() {
  markChanged(changed_.login);
}

bool BaseIFrame::needsLogin() const {
  // The native application's own domain needs no login, whatever type is set.
  return autoLoginType_ != AT_NONE && !AutoLoginManager::instance().isNativeAppDomain(actualSource_);
}

QString BaseIFrame::loginToken() const {
  // Only AT_RAZORUD_AX uses the token given to this frame; the other types take that of the native
  // domain.
  return autoLoginType_ == AT_RAZORUD_AX ? auth_ : AutoLoginManager::instance().getAuthForNativeDomain();
}

void BaseIFrame::logInAndLoad() {
  if (actualSource_.isEmpty() || !needsLogin()) return page_->setSource(actualSource_);
  AutoLoginManager& logins = AutoLoginManager::instance();
  const QString domain = AutoLoginManager::getDomainFromUrl(actualSource_);
  const QString token = loginToken(), accepted = logins.getAuthForDomain(domain);
  // A domain that already accepted this token is loaded at once. The test for an empty one keeps
  // two missing tokens from passing as a match.
  if (!accepted.isEmpty() && accepted == token) return page_->setSource(actualSource_);
  // Nothing is loaded on this path; loginEnded does that when the manager reports success or
  // failure.
  logins.setAuthForDomainAndAutoLogin(token, domain);
}

// A page whose login failed is shown all the same, and asks for one itself.
void BaseIFrame::loginEnded(AutoLoginEvent& event) {
  // Each frame hears of the logins of all domains, so the address must contain the one reported.
  // An empty domain is ruled out first, since every string contains the empty one.
  if (type_ == TYPE_REMOTE && !event.domain().isEmpty() && actualSource_.contains(event.domain()))
    page_->setSource(actualSource_);
}

// --- markup ---

void BaseIFrame::addHtmlRewriters() {
  rewriters_.push_back(std::make_unique<ObjectAndEmbedTagRewriter>());
}

QString BaseIFrame::rewrittenHtml() const {
  try {
    QString markup = html_;
    // Each rewriter works on the result of the one before, so their order in the list matters.
    for (const auto& rewriter : rewriters_) markup = rewriter->rewrite(markup);
    return markup;
  } catch (const Error& error) {
    qDebug().noquote() << "ERROR rewriting HTML:" << error.text();
    // After an error the untouched markup is used, not one that is rewritten halfway.
    return html_;
  }
}

// --- mediators ---

void BaseIFrame::addMediators() {
  addPropertyMediator(make<MouseOverIFrameZIndexPropertyMediator>(*this));
}

// The kind of mediator decides which event is listened to. One of neither kind is refused before
// it enters the list.
void BaseIFrame::addPropertyMediator(const Ref<Object>& mediator) {
  if (dynamic_cast<IIFrameVisiblePropertyMediator*>(mediator.get()))
    mediator->addEventListener("shouldBeVisibleChanged"_n, {this, &BaseIFrame::handleShouldBeVisibleChange});
  else if (dynamic_cast<IIFrameZIndexPropertyMediator*>(mediator.get()))
    mediator->addEventListener("shouldMoveToBackgroundChanged"_n,
                               {this, &BaseIFrame::handleShouldMoveToBackgroundChange});
  else
    throw Error(u"Unknown mediator type '%1'"_qs.arg(mediator->classInfo().qualifiedName()));
  mediators_.push_back(mediator);
}

void BaseIFrame::clearMediators() {
  // The list is emptied before the loop, so a second call finds nothing to clear. The cast holds
  // because both accepted kinds derive from IClearable.
  for (const Ref<Object>& mediator : std::exchange(mediators_, {}))
    dynamic_cast<IClearable&>(*mediator).clear();
}

void BaseIFrame::handleShouldMoveToBackgroundChange() {
  markChanged(changed_.stacking);
}

void BaseIFrame::appletChanged() {
  // Whether the page holds an applet is part of the stacking answer, so that is worked out again.
  handleShouldMoveToBackgroundChange();
  containsAppletChange();
}

// Asks the mediators of one kind and counts the others as agreeing. With none of that kind the
// answer is true, so a single objection decides.
template <class Mediator>
static bool allAgree(const std::vector<Ref<Object>>& mediators, bool (Mediator::*answer)() const) {
  return std::ranges::all_of(mediators, [&](const Ref<Object>& one) {
    const auto* mediator = dynamic_cast<const Mediator*>(one.get());
    return !mediator || (mediator->*answer)();
  });
}

bool BaseIFrame::updatedShouldBeVisible() const {
  return allAgree(mediators_, &IIFrameVisiblePropertyMediator::shouldBeVisible);
}

bool BaseIFrame::updatedShouldShowInBackground() const {
  // An applet keeps the page in front whatever the mediators say. Without one, it goes behind only
  // if all of them agree, so a pointer over the frame is enough to bring it forward.
  return !page_->containsApplet() &&
         allAgree(mediators_, &IIFrameZIndexPropertyMediator::shouldMoveToBackground);
}

}  // namespace sarvik
