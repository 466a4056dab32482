#include "dialogs/points/data_action_dlg.h"

#include "connectors/station/razorud_api.h"
#include "live/contracts/api.h"
#include "runtime/texts/station_escape.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/pop_ups.h"
#include "toolkit/skinned/kv_skined_combo_box.h"
#include "toolkit/stage.h"
#include "toolkit/visibility.h"

namespace sarvik {

namespace {

constexpr double invokeDialogWidth = 380;
constexpr double longestWait = 45'000;  // not every connector answers

Ref<ComboBox> makeDurations() {
  constexpr struct {
    const char* label;
    int minutes;
  } durations[] = {{"Permanent", 0},  {"1 Minute", 1},  {"15 Minutes", 15}, {"30 Minutes", 30},
                   {"1 Hour", 60},    {"2 Hours", 120}, {"4 Hours", 240},   {"8 Hours", 480},
                   {"12 Hours", 720}, {"1 Day", 1440}};
  const auto items = make<ObservableList>();
  for (const auto& [label, minutes] : durations)
    items->addItem(Record::of({{"label"_n, label}, {"data"_n, QString::number(minutes * 60'000)}}));
  const auto choices = make<KvSkinedComboBox>();
  Design::dressField(*choices);
  choices->setDataProvider(items);
  return choices;
}

// One node of many has a point of that name.
QString fullNameOf(const SarvikDataDefinition& point, const SarvikValue* value) {
  const QString node = value ? value->nodeName() : sarvikUnescape(point.absoluteNavOrd().section(u'/', -1));
  return node.isEmpty() ? point.name() : node + QStringLiteral(" / ") + point.name();
}

// Other hosts are not told of durations, so none is promised.
bool endsOverrides(const SarvikDataDefinition& point) {
  return !point.actualHost().isNull() &&
         dynamic_cast<RazorudSarvikAPI*>(SarvikAPI::getInstance(point.actualHost()).get());
}

}  // namespace

SarvikDataActionDlg::SarvikDataActionDlg() : duration_(makeDurations()) {
  setMinWidth(invokeDialogWidth);
  question_ = add(Design::paragraph("", {}));
  parameterField_ = addField("Parameter:", parameter_);
  durationField_ = addField("Duration:", duration_);
  message_ = add(Design::paragraph("", "warning"));
  invokeButton_ = addButton("Invoke", {this, &SarvikDataActionDlg::invokeAction}, Glyph::Tick);
  cancelButton_ = addButton("Cancel", {this, &Dialog::close}, Glyph::Close);
  controlBar()->setStyle("horizontalAlign"_n, "center");
}

void SarvikDataActionDlg::show(bool modal) {
  fill();
  appear(modal);
  settleWidth();
  PopUps::center(this);
  parameter_->takeKeys();
}

// As wide as the title needs, and so it stays: no message may move the buttons away from the finger.
void SarvikDataActionDlg::settleWidth() {
  setWidth(NAN);
  validateNow();
  setWidth(std::min(preferredWidth(), Stage::instance().width()));
  validateNow();
}

void SarvikDataActionDlg::fill() {
  ++round_;
  setWaiting(false);
  tell("");
  if (!action) return;
  if (!action->dataDefinition() && sarvikValue) action->setDataDefinition(sarvikValue->dataDefinition());
  const Ref<SarvikDataDefinition> point = action->dataDefinition();
  const QString pointName = point ? fullNameOf(*point, sarvikValue) : "";
  const bool takesParameter = !action->parameterType().isEmpty();
  setTitle(QStringLiteral("Invoke: %1 - %2").arg(action->name(), pointName));
  question_->setText(QStringLiteral("Send \"%1\" to %2?").arg(action->name(), pointName));
  parameter_->askFor(action->parameterType(), point);
  duration_->setSelectedIndex(0);
  setShown(*question_, !takesParameter);
  setShown(*parameterField_, takesParameter);
  setShown(*durationField_, action->useDuration() && point && endsOverrides(*point));
  if (sarvikValue && sarvikValue->liveValue() && !sarvikValue->awaitsReading())
    parameter_->setValue(sarvikValue->rawValue());
  else if (takesParameter && point && point->instancePropertiesSet())
    askForPresentValue(*point);
}

void SarvikDataActionDlg::askForPresentValue(SarvikDataDefinition& point) {
  const auto take = [this, round = round_](const QString& value, const QString& status, const QString&) {
    if (round == round_ && !status.isNull() && !parameter_->wasTouched()) parameter_->setValue(value);
  };
  SarvikAPI::getInstance(point.actualHost())->getValue(whileAlive(this, take), point);
}

void SarvikDataActionDlg::invokeAction() {
  const Ref<SarvikDataActionDlg> kept = this;
  if (!action) return close();
  if (patience_.isPending()) return;
  const bool takesParameter = !action->parameterType().isEmpty();
  if (const QString problem = parameter_->problem(); takesParameter && !problem.isNull())
    return tell(problem);
  if (preInvokeCallBack) preInvokeCallBack(parameter_->value());
  if (!action->dataDefinition()) return answered({});

  tell("");
  setWaiting(true);
  // The value hears of the answer also when the dialog was closed meanwhile.
  const auto reply = [self = WeakRef(this), value = WeakRef(sarvikValue.get()), done = postInvokeCallBack,
                      round = ++round_](const QString& result) {
    if (done) done(result);
    if (const Ref<SarvikValue> polled = value.get()) polled->poll();
    if (const Ref<SarvikDataActionDlg> dialog = self.get(); dialog && dialog->round_ == round)
      dialog->answered(result);
  };
  action->invoke(reply, takesParameter ? parameter_->value() : Value(),
                 action->useDuration() ? duration_->value().toText() : QString());
}

void SarvikDataActionDlg::answered(const QString& result) {
  setWaiting(false);
  if (!result.isNull()) return close();
  tell(QStringLiteral("The host has not confirmed \"%1\". It was refused, or the host does not answer.")
           .arg(action->name()));
}

void SarvikDataActionDlg::setWaiting(bool waiting) {
  patience_.cancel();
  if (waiting) patience_ = after(longestWait, this, [this] { answered({}); });
  for (Component* part : std::initializer_list<Component*>{parameter_, duration_, invokeButton_})
    part->setEnabled(!waiting);
  invokeButton_->setLabel(waiting ? "Sending..." : "Invoke");
  cancelButton_->setLabel(waiting ? "Close" : "Cancel");  // what was sent cannot be taken back
}

void SarvikDataActionDlg::tell(const QString& message) {
  message_->setText(message);
  setShown(*message_, !message.isEmpty());
}

// Where neither side has room it covers the menu.
void SarvikDataActionSubMenu::showBeside(const QRectF& row) {
  fill();
  const QSizeF room = Stage::instance().ownSize();
  appear(false);
  settleWidth();
  double x = row.right() + width() <= room.width() ? row.right() : row.left() - width();
  if (x < 0) x = std::floor((room.width() - width()) / 2);
  constexpr double roomForMessage = 60;
  move(x, std::max(0.0, std::min(row.top(), room.height() - preferredHeight() - roomForMessage)));
  parameter().takeKeys();
}

}  // namespace sarvik
