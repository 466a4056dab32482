#pragma once

#include "toolkit/rich_text/rich_text_editor.h"

namespace sarvik {

// Rich text in which %0%, %1% and so on stand for the live values of `dataProvider`. In edit mode it shows
// the template, to be edited under a formatting bar.
class KvRichTextEditor : public RichTextEditor {
  KV_OBJECT(KvRichTextEditor)
  KV_MEMBER_THEN(bool, editableInViewer, setEditableInViewer, editabilityChanged, false)
  KV_MEMBER_THEN(bool, wordWrap, setWordWrap, areaChanged, true)
  KV_MEMBER_THEN(QString, kvHorizontalScrollPolicy, setKvHorizontalScrollPolicy, areaChanged, "auto")
  KV_MEMBER_THEN(QString, kvVerticalScrollPolicy, setKvVerticalScrollPolicy, areaChanged, "auto")
  KV_MEMBER_THEN(uint32_t, borderColor, setBorderColor, borderChanged, 0)
  KV_MEMBER_THEN(double, borderAlpha, setBorderAlpha, borderChanged, 1)
  KV_MEMBER_THEN(double, borderWidth, setBorderWidth, borderChanged, 1)
  KV_MEMBER(uint32_t, borderShadowColor, setBorderShadowColor, 0)          // not drawn
  KV_MEMBER_THEN(uint32_t, textColor, setTextColor, toolColorsChanged, 0)  // of the bar's lists and link
  KV_MEMBER_THEN(uint32_t, disabledTextColor, setDisabledTextColor, toolColorsChanged, 0)
  KV_MEMBER_THEN(uint32_t, defaultTextColor, setDefaultTextColor, defaultColorChanged, 0)

 public:
  KvRichTextEditor();

  // The values' texts are escaped. One of them may itself hold the placeholder of a later value.
  static QString substituteSarvikValue(const QString& text, const std::vector<Value>& values);

  const QString& rawText() const { return rawText_; }
  void setRawText(const QString& markup);  // shown unfilled until the next value changes
  const Ref<ObservableList>& dataProvider() const { return values_; }
  void setDataProvider(const Ref<ObservableList>& values);  // those that it holds now are listened to

  void showEdit() { setEditing(true); }
  void hideEdit() { setEditing(editableInViewer_); }

 protected:
  void createChildren() override;
  void commitProperties() override;
  void formattingBarCreated(FormattingBar& bar) override;

 private:
  void setEditing(bool editing);
  void refresh();
  void edited();
  void editabilityChanged();
  void areaChanged();
  void borderChanged();
  void toolColorsChanged();
  void defaultColorChanged();
  void colorBar(FormattingBar& bar) const;

  QString rawText_;
  Ref<ObservableList> values_;
  std::vector<WeakRef<Object>> heard_;
  bool isEditing_ = false;
  bool modeIsStale_ = false;
  bool hasOwnBorder_ = false, hasOwnToolColors_ = false;  // until then the theme's are shown
};

}  // namespace sarvik
