/*
 * Drives the assembled program step by step from the calling code. Documents, logins and input all
 * go through wait(), which moves the manual clock and then lets HTTP catch up. Work that answers
 * through callbacks writes into local variables while waitUntil() runs the clock. The stage, the
 * navigator and the error hook are shared with singletons of the program, so the destructor has to
 * undo what the constructor and logIn() set.
 */
#include "rig/rig.h"

#include "connectors/station/kv_authentification.h"
#include "core/factory.h"
#include "dashboard/walks/object_walk.h"
#include "environment/navigation/document_navigator_viewer.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/users/user_manager.h"
#include "kvml/internal_document.h"
#include "kvml/kvml_events.h"
#include "live/contracts/api.h"
#include "live/contracts/base_address.h"
#include "live/values/alarm_manager.h"
#include "live/values/poll_scheduler.h"
#include "runtime/objects/list_items.h"
#include "stage/writing/serializer.h"
#include "toolkit/application.h"
#include "toolkit/passes.h"
#include "viewer/assembly.h"
#include "viewer/hosts/api_initializer_manager.h"
#include "viewer/shell/orvalt_viewer_mobile.h"

namespace sarvik {

Rig::Rig(QSize size, double density) : clock(double(QDateTime::currentMSecsSinceEpoch())), density_(density) {
  assembleProgram();
  SarvikPollScheduler& ticks = SarvikPollScheduler::instance();
  ticks.setDefaultInterval(ticks.pollInterval());  // its next tick went with the clock before
  // The hook holds `this`, so it must be put back before the Rig is gone. Errors raised during
  // assembleProgram() come too early for the list.
  hookBefore_ = setErrorHook([this](const QString& error) { errors += error; });
  // The display gets its size before the stage, sized at 100 percent, is added.
  resize(size);
  stage_ = Application::instance().add(make<SarvikStageContainer>());
  stage_->setPercentWidth(100);
  stage_->setPercentHeight(100);
  const auto navigator = make<SarvikDocumentNavigatorViewer>();
  navigator->setSarvikStageContainer(stage_);
  NavigationManagerAdapter::instance().setSarvikDocumentNavigator(navigator);
  frame();
}

// The stage is emptied while the navigator and application still stand, and its reference is
// dropped after they are closed. The hook goes back last, so errors from the teardown are still
// collected while `errors` exists.
Rig::~Rig() {
  stage_->clearStage();
  NavigationManagerAdapter::instance().setSarvikDocumentNavigator(nullptr);
  Application::close();
  stage_ = nullptr;
  SarvikAlarmManager::instance().stop();
  SarvikAlarmManager::instance().setHost({});
  SarvikAPI::unregisterAPIInstance(host_);
  setErrorHook(hookBefore_);
}

// --- logging in ---

void Rig::logIn(const QString& host, const QString& user, const QString& password) {
  const QString probed = probe(host);
  useSchemeOf(probed);
  // Kept without the scheme for the managers and the stage, while the login itself uses the probed
  // name. The managers get the host only after runLoginDriver() returns; a refused login throws
  // before that.
  host_ = withoutScheme(probed);
  ApiInitializerManager::prepareLogin(probed, *stage_);
  stage_->clearStyle("backgroundColor"_n);  // dark text on a document without a ground stays readable
  runLoginDriver({probed, user, password});
  NavigationManagerAdapter::instance().setHost(host_);
  UserManager::instance().setHost(host_);
  SarvikAlarmManager::instance().setHost(host_);
  stage_->setHost(host_);
}

QString Rig::probe(const QString& host) {
  ApiInitializerManager::defaultApiType = OrvaltViewerMobile::defaultApi;
  std::optional<QString> probed;
  ApiInitializerManager::whenProbed(
      ApiInitializerManager::validateHost(host), stage_,
      [&](const QString& name) { probed = ApiInitializerManager::securedHost(name); });
  // Without an answer the wait ends at its default limit, and value() then throws
  // std::bad_optional_access.
  waitUntil([&] { return probed.has_value(); });
  return probed.value();
}

void Rig::runLoginDriver(const Credentials& login) {
  // Empty means no answer yet, which the wait below relies on; true and false are the two
  // outcomes.
  std::optional<bool> isAccepted;
  QString reason;
  const auto driver = make<OrvaltLogin>();
  driver->addEventListener(LoginEvent::LOGIN_SUCCESS, Listener(driver, [&](Event&) { isAccepted = true; }));
  driver->addEventListener(LoginEvent::LOGIN_FAIL, Listener(driver, [&](Event& event) {
                             const auto& failure = static_cast<LoginEvent&>(event);
                             isAccepted = false;
                             reason =
                                 failure.failedRequest ? failure.failedRequest->errorText : failure.params;
                           }));
  // Made outside the branch, like the driver, so that both live until the wait for their answer is
  // over.
  const auto station = make<KvAuthentification>();
  const QString type = ApiInitializerManager::getApiTypeByHost(login.host);
  if (type != ApiInitializerManager::RAZORUD)
    driver->login(login, type);
  else
    station->authenticateWithNegativeCallback(
        hostBaseAddress(login.host) + "/login", login.user, login.password, false, [&] { isAccepted = true; },
        [&](const HttpResponse* request) {
          isAccepted = false;
          if (request) reason = request->errorText;
        });
  waitUntil([&] { return isAccepted.has_value(); });
  // An empty optional also differs from true, so a login that nobody answered fails here as well,
  // with no reason behind the message.
  if (isAccepted != true) throw Error(("The login failed. " + reason).trimmed());
}

// --- documents ---

void Rig::show(const QString& markup) {
  stage_->setMxml(markup);
  settle();
}

void Rig::open(const QString& ord) {
  stage_->setOrd(ord);
  frame();
  settle();
}

// Loading and the spreading passes must end first; the 500 ms after that leave time for the first
// values. The render error is looked at last, so one that arises during this time is thrown too.
void Rig::settle() {
  waitUntil([this] { return !stage_->loadingIndicator() && !Passes::instance().isSpreading(); });
  wait(500);
  if (!stage_->renderError().isNull()) throw Error(stage_->renderError());
}

QString Rig::save() {
  SarvikSerializer writer;
  const QString markup = stage_->runtime()->serialize(&writer);
  // Null marks the failure, so an empty but not null text would be returned as it is.
  if (markup.isNull()) throw Error(stage_->runtime()->lastSerialiserError());
  return markup;
}

QStringList Rig::clear() {
  // Weak references, because strong ones would keep every object alive and report it as a
  // survivor. They must be gathered before clearStage(), while the objects can still be reached.
  std::vector<WeakRef<Object>> objects;
  walkObjects(stage_, {.enter = [&](Object& object, const ObjectWalk::Way&) {
                // Nodes around the stage are neither listed nor entered, as they outlive the
                // document. The stage is entered without being listed.
                const auto* node = dynamic_cast<Node*>(&object);
                if (node && node->contains(stage_))
                  return node == stage_;  // a binding may lead to the window
                objects.emplace_back(&object);
                return true;
              }});
  // Adds objects known by id, in case the walk does not reach them. An object reached both ways
  // appears twice in the result if it survives.
  for (const auto& [id, value] : stage_->runtime()->internalDocument().entries())
    objects.emplace_back(value.object());

  stage_->clearStage();
  wait(3000);  // replaced documents are swept after two seconds
  QStringList survivors;
  for (const auto& object : objects)
    if (object) survivors += object->describe();
  return survivors;
}

// Each step looks for a list index first, then a member, then a style. In a list of three, "2" is
// the last item, while "3" is tried as a member name. A step on a value without an object ends in
// the Error.
Value Rig::read(const QString& path) const {
  Value value = stage_;
  for (const QString& step : path.split(u'.')) {
    const Ref<Object> owner = value.object();
    bool isIndex = false;
    const int index = step.toInt(&isIndex);
    const auto* styled = dynamic_cast<IStyleClient*>(owner.get());
    if (isIndex && index >= 0 && index < itemCount(owner))
      value = itemAt(owner, index);
    else if (owner && owner->hasMember(step))
      value = owner->get(step);
    else if (styled && owner->classInfo().style(step))
      value = styled->getStyle(step);
    else
      throw Error(QStringLiteral("There is no '%1' in '%2'").arg(step, path));
  }
  return value;
}

// --- time ---

void Rig::frame() {
  Frames::instance().run();
}

// Small steps let requests begun by a timer be awaited before later timers fire. 50 ms pass as 20,
// 20 and 10; zero does nothing at all.
void Rig::wait(double milliseconds) {
  constexpr double step = 20;
  for (double left = milliseconds; left > 0; left -= step) {
    clock.advance(std::min(step, left));
    http.await();
  }
}

// The condition is tested before the time limit, so one that already holds costs no time and one
// met in the last step still counts. Running out returns false without throwing, and the caller
// has to decide what that means.
bool Rig::waitUntil(const std::function<bool()>& condition, double milliseconds) {
  const double end = monotonicTime() + milliseconds;
  while (!condition()) {
    if (monotonicTime() >= end) return false;
    wait(20);
  }
  return true;
}

// --- input and output ---

void Rig::touch(TouchPoint::State state, QPointF at) {
  Display::instance().touch({{{1, state, at}}});
}

void Rig::tap(QPointF at) {
  touch(TouchPoint::State::Pressed, at);
  wait(40);
  touch(TouchPoint::State::Released, at);
  wait(100);
}

void Rig::drag(QPointF from, QPointF to) {
  constexpr int steps = 10;
  touch(TouchPoint::State::Pressed, from);
  for (int step = 1; step <= steps; ++step) {
    wait(20);
    // From (0, 0) to (100, 50) the first move is at (10, 5) and the tenth exactly at `to`, where
    // the release follows.
    touch(TouchPoint::State::Moved, from + (to - from) * step / steps);
  }
  touch(TouchPoint::State::Released, to);
  wait(100);
}

void Rig::type(const QString& text) {
  // UCS-4 keeps a character outside the basic plane in one key press instead of two surrogates.
  // "a" is sent as code 65 with the text "a", ";" as code 0 with its text.
  for (const char32_t character : text.toUcs4()) {
    if (character == U'\n')
      press(KeyCode::Enter);
    else
      press(QChar::isLetterOrNumber(character) ? int(QChar::toUpper(character)) : 0,
            QString::fromUcs4(&character, 1));
  }
}

void Rig::press(int keyCode, const QString& text) {
  for (const bool pressed : {true, false})
    Display::instance().key({.pressed = pressed, .code = keyCode, .text = text});
  wait(20);
}

QPointF Rig::centerOf(const Node& node) {
  // The center is taken in the node's own coordinates and then mapped, so scaling of its parents
  // is accounted for.
  return node.localToGlobal(QRectF(QPointF(), node.ownSize()).center());
}

void Rig::resize(QSize size) {
  Display::instance().resize(size);
  picture_ = QImage(size * density_, QImage::Format_RGB32);
  frame();
  // A new QImage has undefined pixels, so everything is painted once; picture() can then repaint
  // changes only.
  Display::instance().paint(picture_, density_, true);
}

// The reference shows the same image that later calls paint into. Take a copy to compare two
// states.
const QImage& Rig::picture() {
  frame();
  Display::instance().paint(picture_, density_, false);
  return picture_;
}

}  // namespace sarvik
