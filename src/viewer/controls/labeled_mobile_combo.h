#pragma once

#include "core/observable_list.h"
#include "toolkit/controls/scrolling/touch_list.h"
#include "toolkit/effects/effect.h"
#include "viewer/controls/labeled_field.h"
#include "viewer/controls/reveal.h"
#include "viewer/controls/smooth_button.h"

namespace sarvik {

class KeyboardEvent;

// A labelled field with choices, whose list opens in place below it. What is typed becomes the value when the
// field loses the focus.
//
// "valueChanged" is sent at once, "changeValue" with the next commit at which there is a list of choices;
// "startSelection" and "endSelection" tell that the list opens and closes.
class LabeledMobileCombo : public LabeledField {
  KV_OBJECT(LabeledMobileCombo)
  KV_MEMBER_THEN(QString, value, setValue, markValue)
  KV_MEMBER(int, selectedIndex, setSelectedIndex, 0)     // of the last choice
  KV_MEMBER(Ref<Effect>, resizeEffect, setResizeEffect)  // times the slide of the list; without one it jumps

 public:
  explicit LabeledMobileCombo(const QString& label = {}, const Value& icon = {});

  ObservableList* dataProvider() const { return dataProvider_; }  // of texts
  void setDataProvider(ObservableList* choices);
  void setChoices(const QStringList& choices);  // as the contents of that list
  bool opened() const { return opened_; }
  void setOpened(bool opened);
  bool showDownButton() const { return dataProvider_ && dataProvider_->length() > 0; }

  void takeTypedText();

 protected:
  void commitProperties() override;

 private:
  void markValue();
  void choicesEdited();
  void keyPressed(KeyboardEvent& event);
  void commitValue();
  void commitChoice();
  void commitOpened();
  void showList(double share);

  Ref<SmoothButton> openButton_;
  Ref<TouchList> list_;
  Ref<ObservableList> dataProvider_;
  Reveal reveal_{*this, [this](double share) { showList(share); }};
  bool opened_ = false;
  bool choicesChanged_ = false, valueChanged_ = false, choiceMade_ = false, openedChanged_ = false;
};

}  // namespace sarvik
