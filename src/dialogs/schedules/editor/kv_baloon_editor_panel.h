#pragma once

#include "toolkit/calendar/model/item_converter.h"
#include "toolkit/choices/combo_box.h"
#include "toolkit/dates/time_picker.h"
#include "toolkit/design/dialog.h"

namespace sarvik {

// The window in which one event is edited. It changes nothing itself, and sends "save", "delete" and
// "closed".
class KvBaloonEditorPanel : public Dialog {
 public:
  enum class Purpose : uint8_t { Create, Change, Read };

  KvBaloonEditorPanel(const ItemDraft& draft, const QString& value, CalendarDataProvider& schedules,
                      Purpose purpose);

  ItemDraft item() const;
  QString value() const;
  void setRepetitionAvailable(bool available);
  void setAlarmsAvailable(bool available);
  void showAt(QPointF stagePoint);  // modal; beside the point where there is room, else in the middle
  void showRefusal(const QString& reason);

  const Ref<ComboBox> schedule = make<ComboBox>(), flag = make<ComboBox>(), repeat = make<ComboBox>(),
                      interval = make<ComboBox>(), alarm = make<ComboBox>();
  const Ref<TextInput> text = make<TextInput>();
  const Ref<TimePicker> start = make<TimePicker>(), end = make<TimePicker>();
  Ref<Button> saveButton, deleteButton, cancelButton;

 private:
  void addFields();
  Container* addPair(Container* first, Container* second);
  void addButtons(Purpose purpose);
  void showValue(const QString& value);
  void scheduleChosen();
  void startChosen();
  void showIntervals();
  void save();

  Ref<CalendarDataProvider> schedules_;
  ItemDraft draft_;
  QString type_;
  Container *textField_, *flagField_, *repetition_, *intervalField_, *alarmField_;
  Ref<Text> refusal_;
};

}  // namespace sarvik
