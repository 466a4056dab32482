#pragma once

#include "toolkit/choices/color_picker.h"
#include "toolkit/choices/combo_box.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/controls/rule.h"
#include "toolkit/controls/text/text_area.h"

namespace sarvik {

// The tools of a rich text editor. They show the look of the text area's selection and change it; each change
// is one of the text area's own, as if it were typed.
class FormattingBar : public ControlBar {
  KV_OBJECT(FormattingBar)

 public:
  explicit FormattingBar(TextArea* area = nullptr);

  ComboBox& fontFamilyCombo() const { return *family_; }
  ComboBox& fontSizeCombo() const { return *size_; }
  Button& boldButton() const { return *bold_; }
  Button& italicButton() const { return *italic_; }
  Button& underlineButton() const { return *underline_; }
  ColorPicker& colorPicker() const { return *color_; }
  Button& alignButton(TextAlign align) const { return *aligns_[size_t(align)]; }
  Button& bulletButton() const { return *bullet_; }
  TextInput& linkTextInput() const { return *link_; }
  const std::vector<Ref<Rule>>& separators() const { return separators_; }

  void setFontFamilies(const QStringList& families);  // the one shown stays chosen if it is among them
  void showSelection();

 private:
  void addFontTools();
  void addParagraphTools();
  Ref<Button> addToggle(const Value& icon, const QString& toolTip, std::function<void(bool)> turned);
  void addSeparator();
  std::pair<int, int> selectedParagraphs() const;
  void changeSelection(const std::function<void(TextLook&)>& change);
  void alignParagraphs(TextAlign align);
  void setBullets(bool shown);
  void changed();

  WeakRef<TextArea> area_;
  Ref<ComboBox> family_, size_;
  Ref<Button> bold_, italic_, underline_, bullet_;
  std::vector<Ref<Button>> aligns_;
  Ref<ColorPicker> color_;
  Ref<TextInput> link_;
  std::vector<Ref<Rule>> separators_;
};

}  // namespace sarvik
