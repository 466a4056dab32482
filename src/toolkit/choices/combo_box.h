#pragma once

#include "toolkit/choices/drop_down.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/lists/list_base.h"

namespace sarvik {

// Shows the chosen item and opens a list of the others. Items are texts, or records with a label and `data`
// or `value`. A choice by the user sends "change", and then "close"; after a refill the item with the same
// label is the chosen one.
class ComboBox : public Component {
  KV_OBJECT(ComboBox)
  KV_MEMBER_THEN(QString, labelField, setLabelField, labelsChanged, "label")
  KV_MEMBER_THEN(Ref<Function>, labelFunction, setLabelFunction, labelsChanged)
  KV_MEMBER_THEN(QString, prompt, setPrompt, labelsChanged, "")  // shown while nothing is chosen
  KV_MEMBER(int, rowCount, setRowCount, 6)
  KV_MEMBER(double, dropdownWidth, setDropdownWidth, unset)
  KV_MEMBER(Value, itemRenderer, setItemRenderer)
  KV_MEMBER(Value, dropDownFactory, setDropDownFactory)  // makes a list

 public:
  ComboBox();

  Value dataProvider() const { return items_; }
  void setDataProvider(const Value& items);  // what toObservableList takes
  ObservableList* items() const { return items_; }
  int itemCount() const { return items_ ? items_->length() : 0; }
  QString itemToLabel(const Value& item) const;

  int selectedIndex() const { return selection_.index(); }
  void setSelectedIndex(int index);
  Value selectedItem() const { return selection_.item(); }
  void setSelectedItem(const Value& item);
  QString selectedLabel() const { return itemToLabel(selectedItem()); }
  Value value() const;  // what the item stands for; else the typed text
  QString text() const { return selectedIndex() < 0 ? typed_ : selectedLabel(); }
  void setText(const QString& text);  // chooses the item with that label, if there is one
  bool editable() const { return editable_; }
  virtual void setEditable(bool editable);

  void open();
  void close();
  ListBase* dropDown() const { return static_cast<ListBase*>(dropDown_.content()); }  // none while closed
  TextInput& textInput() const { return *input_; }
  Button& arrowButton() const { return *arrow_; }

  void setEnabled(bool enabled) override;
  void drawFocus(bool shown) override;
  TextField* editedField() const override { return editable_ ? &input_->textField() : nullptr; }
  double baselinePosition() const override { return input_->y() + input_->baselinePosition(); }

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

  virtual double usualHeight() const;
  virtual void arrowPressed();                // opens or closes
  virtual void prepareDropDown(ListBase&) {}  // just before it shows
  virtual void keyPressed(KeyboardEvent& event);
  void choose(int index);  // as the user does
  Value dropDownStyleName() const;

 private:
  void itemsChanged(CollectionEvent& event);
  void labelsChanged();
  void selectionChanged();
  void textTyped();
  void fitDropDown(ListBase& list) const;
  int indexOfLabel(const QString& label) const;

  Ref<ObservableList> items_;
  ListSelection selection_;
  int announcedIndex_ = -1;
  Value announcedItem_ = nullptr;
  QString typed_ = QStringLiteral("");
  Ref<Button> arrow_;
  Ref<TextInput> input_;
  DropDown dropDown_{*this, [this] { close(); }};
  bool editable_ = false;
};

}  // namespace sarvik
