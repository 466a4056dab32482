#pragma once

#include <QSet>

#include "toolkit/design/dialog.h"
#include "viewer/feedback/feedback_report.h"

namespace sarvik {

class Box;
class LabeledMobileCombo;
class TextArea;
class TextInput;

// Asks for a report to the maker, and sends it or saves it as an archive. Name and e-mail address are kept
// for the next one.
class SarvikFeedbackForm : public Dialog {
 public:
  // Takes a picture and the markup of the dashboard, then opens. `writeLive`: the markup is written anew from
  // what is shown, not taken as it was loaded.
  static Ref<SarvikFeedbackForm> showFeedBack(bool writeLive = true);

  explicit SarvikFeedbackForm(FeedbackReport report);

  void fillWindow();

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  void addFields(Container& column);
  void addButtons();
  void loadUserInformation();
  FeedbackReport finish();  // closes, and returns what was entered
  void sendFeedback();
  void saveFeedback();

  FeedbackReport report_;
  Ref<Box> sender_;
  Ref<TextInput> name_;
  Ref<TextInput> email_;
  Ref<TextInput> subject_;
  Ref<LabeledMobileCombo> type_;
  Ref<TextArea> comments_;
  QSet<const TextInput*> touched_;  // the fields that the user has typed in
};

}  // namespace sarvik
