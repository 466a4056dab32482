/*
 * Gathers a feedback report and sends it to a server or saves it as an archive. showFeedBack takes
 * the picture and the markup before it makes the form, then fills in what is known of the sender.
 * Both buttons go through finish, which reads the fields, stores name and e-mail address and
 * closes the form; after that the report alone carries the data. A send that fails leads to an
 * offer to save the same report to a file.
 */
#include "viewer/feedback/feedback_form.h"

#include "core/error.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/preferences/local_settings.h"
#include "live/contracts/api.h"
#include "live/contracts/while_alive.h"
#include "live/nodes/user.h"
#include "platform/files.h"
#include "runtime/settings/icons.h"
#include "runtime/settings/settings.h"
#include "toolkit/application.h"
#include "toolkit/controls/containers/alert.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/design/design.h"
#include "toolkit/painting/compositing.h"
#include "toolkit/skinned/b_text_area.h"
#include "viewer/controls/labeled_mobile_combo.h"

namespace sarvik {

namespace {

// The order counts: finish uses the index chosen in the combo to look up the type here. The first
// entry is the preselected one.
constexpr struct {
  const char* label;
  const char* type;
} feedbackTypes[] = {
    {"Something does not work", "bug"}, {"A wish or an idea", "feature"}, {"A question", "question"}};

QByteArray snapshotOf(const Component& view) {
  constexpr double longest = 4096;
  // A view of 8192 by 2048 gets scale 0.5 and so becomes 4096 by 1024. Smaller views are not
  // enlarged, and the 1.0 in max keeps an empty view from dividing by zero.
  const double scale = std::min(1.0, longest / std::max({view.width(), view.height(), 1.0}));
  const QImage picture = renderToImage(view, {}, QTransform::fromScale(scale, scale));
  return picture.isNull() ? QByteArray() : encodeJpeg(picture);
}

Alert::Question feedbackAlert(const QString& failure, const QString& error) {
  return {.text = failure + "\nError:\n" + error,
          .title = SarvikSettings::sarvikName + " Alert",
          .icon = iconFactory(Picture::Warning, 32)};
}

bool canSend() {
  return !SarvikSettings::feedbackServer.isEmpty();
}

void offerArchive(const FeedbackReport& report) {
  auto saved = [](const QString& error) {
    if (!error.isNull()) Alert::show(feedbackAlert("Error saving feedback.", error));
  };
  // Failure may come through the callback, as an error text that is not null, or as an exception;
  // both end in the same alert.
  try {
    Files::instance().save("feedback.zip", report.toArchive(), &Application::instance(), saved);
  } catch (const Error& error) {
    saved(error.text());
  }
}

void offerArchiveInstead(const FeedbackReport& report, const QString& error) {
  Alert::Question question = feedbackAlert("Error sending feedback.", error);
  question.choices = {{Alert::Answer::Cancel}, {Alert::Answer::Ok, "Save to file"}};
  // The report is captured by value, since the answer comes when the form that made it has closed.
  Alert::show(question, [report](Alert::Answer answer) {
    if (answer == Alert::Answer::Ok) offerArchive(report);
  });
}

}  // namespace

Ref<SarvikFeedbackForm> SarvikFeedbackForm::showFeedBack(bool writeLive) {
  Application& application = Application::instance();
  auto* stage = dynamic_cast<ISarvikStageContainer*>(application.getChildAt(0));
  // Taken before the form exists, so that the form is not in the picture. Without a stage the
  // whole application is drawn.
  FeedbackReport report{.snapshot = snapshotOf(stage ? static_cast<Component&>(*stage) : application)};
  const auto& navigator = NavigationManagerAdapter::instance().sarvikDocumentNavigator();
  // A stage found this way serves only for the markup; with none at all the markup stays empty.
  if (!stage && navigator) stage = navigator->sarvikStageContainer();
  if (stage) report.markup = writeLive ? stage->runtime()->serialize() : stage->mxml();

  const auto form = make<SarvikFeedbackForm>(std::move(report));
  form->show();
  // Comes before the focus is set: a stored name is filled in at once, and the focus then goes to
  // the subject.
  form->loadUserInformation();
  (form->name_->text().isEmpty() ? form->name_ : form->subject_)->setFocus();
  return form;
}

SarvikFeedbackForm::SarvikFeedbackForm(FeedbackReport report)
    : Dialog("Feedback"), report_(std::move(report)) {
  setStyle("horizontalAlign"_n, "center");
  setWidth(800);
  setHeight(600);
  setResizable(true);

  VBox* column = add(make<VBox>());
  column->setPercentWidth(100);
  column->setPercentHeight(100);
  column->setMinWidth(0);
  // In a form wider than this the column stops growing and stands in the middle.
  column->setMaxWidth(760);
  column->setClipContent(false);
  column->setStyle("verticalGap"_n, Design::gap);
  column->add(
      Design::paragraph("Submit feedback to the " + SarvikSettings::sarvikName + " Team!", "heading"));
  QString hint = "A picture of the dashboard, its markup and facts about this device go along.";
  if (!canSend()) hint += " No address to send it to is set up here, so save it to a file and pass that on.";
  column->add(Design::paragraph(hint, "hint"));
  addFields(*column);
  addButtons();
}

void SarvikFeedbackForm::addFields(Container& column) {
  auto addField = [this](Container& parent, const QString& label) {
    TextInput* input = &parent.add(make<LabeledField>(label))->textInput();
    input->addEventListener("change"_n, Listener(this, [this, input](Event&) { touched_.insert(input); }));
    return input;
  };
  Box* sender = sender_ = column.add(make<Box>());
  sender->setPercentWidth(100);
  sender->setClipContent(false);
  sender->setStyle("horizontalGap"_n, Design::gap);
  sender->setStyle("verticalGap"_n, Design::gap);
  name_ = addField(*sender, "Name:");
  email_ = addField(*sender, "Email:");
  subject_ = addField(column, "Subject:");

  type_ = column.add(make<LabeledMobileCombo>("Type:"));
  QStringList labels;
  for (const auto& item : feedbackTypes) labels += item.label;
  type_->setChoices(labels);
  // Agrees with selectedIndex, which is 0 until a choice is made; setValue does not change it.
  type_->setValue(labels.first());
  type_->setClosedHeight(Design::fingerSize);
  // The user's text can come only from the list, so finish has a valid index. A click on the text
  // opens or closes the list instead.
  type_->textInput().setEditable(false);
  type_->textInput().addEventListener("click"_n,
                                      Listener(this, [this](Event&) { type_->setOpened(!type_->opened()); }));

  VBox* comments = column.add(make<VBox>());
  comments->setPercentWidth(100);
  comments->setPercentHeight(100);
  comments->setClipContent(false);
  comments->setStyle("verticalGap"_n, 3);
  comments->add(Design::label("Comments:", "caption"));
  comments_ = comments->add(make<BTextArea>());
  comments_->setStyleName("navigationInput");
  comments_->setPercentWidth(100);
  comments_->setPercentHeight(100);
  comments_->setMinHeight(2 * Design::fingerSize);
}

void SarvikFeedbackForm::addButtons() {
  ControlBar* bar = add(make<ControlBar>());
  bar->setStyleName("dialogButtons");
  bar->setStyle("horizontalAlign"_n, "center");
  Button* send = bar->add(Design::button("Send", "blueButton", {this, &SarvikFeedbackForm::sendFeedback}));
  send->setMinWidth(120);
  send->setEnabled(canSend());
  bar->add(Design::button("Save to file", canSend() ? "plainButton" : "blueButton",
                          {this, &SarvikFeedbackForm::saveFeedback}));
}

void SarvikFeedbackForm::updateDisplay(QSizeF size) {
  constexpr double roomForTwoFields = 600;
  // Set before the base lays out the children. A form 800 wide puts name and e-mail side by side,
  // one 500 wide puts them one above the other.
  sender_->setDirection(size.width() < roomForTwoFields ? "vertical" : "horizontal");
  Dialog::updateDisplay(size);
}

// Undoes the fixed size that the constructor gave, so that the form follows its parent's size.
void SarvikFeedbackForm::fillWindow() {
  setResizable(false);
  setPercentWidth(100);
  setPercentHeight(100);
  setMinWidth(0);
  setMinHeight(0);
  for (Name style : {"left"_n, "top"_n, "cornerRadius"_n}) setStyle(style, 0);
}

void SarvikFeedbackForm::loadUserInformation() {
  // What was kept from the last report comes first; the server is then not asked at all.
  if (const Ref<Record> stored = SarvikLocalSettings::instance().feedbackData()) {
    name_->setText(fromValue<QString>(stored->get("name"_n)));
    email_->setText(fromValue<QString>(stored->get("email"_n)));
    return;
  }
  SarvikAPI::getInstance(NavigationManagerAdapter::instance().host())
      ->getUser(whileAlive(this, [this](const Ref<SarvikUser>& user) {
        // The answer may come after the user has begun to type, so a touched field is left as it
        // is.
        if (user && !touched_.contains(name_)) name_->setText(user->fullName());
        if (user && !touched_.contains(email_)) email_->setText(user->email());
        // Selected, so that typing replaces the suggestion.
        if (!touched_.contains(name_)) name_->selectAll();
      }));
}

// --- its end ---

FeedbackReport SarvikFeedbackForm::finish() {
  FeedbackReport report = report_;
  report.name = name_->text();
  report.email = email_->text();
  report.subject = subject_->text();
  report.type = feedbackTypes[type_->selectedIndex()].type;
  report.comments = comments_->text();
  // Kept for both buttons, and before the outcome of a send is known.
  SarvikLocalSettings::instance().setFeedbackData(
      Record::of({{"name"_n, report.name}, {"email"_n, report.email}}));
  close();
  return report;
}

void SarvikFeedbackForm::sendFeedback() {
  const FeedbackReport report = finish();
  HttpClient::instance().send(report.toPost(), &Application::instance(),
                              [report](const HttpResponse& response) {
                                if (!response.isSuccess()) offerArchiveInstead(report, response.errorText);
                              });
}

void SarvikFeedbackForm::saveFeedback() {
  offerArchive(finish());
}

}  // namespace sarvik
