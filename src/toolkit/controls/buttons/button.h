#pragma once

#include "toolkit/controls/styled_node.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

class KeyboardEvent;
class PointerEvent;

// A push button with a label, an icon or both. It has eight states: up, over, down and disabled, and the same
// four selected. Each has a skin and an icon by the styles "upSkin", "selectedOverIcon" and so on, else by
// "skin" and "icon".
class Button : public Component {
  KV_OBJECT(Button)

 public:
  Button();

  const QString& label() const { return label_; }
  virtual void setLabel(const QString& label);
  Value icon() const { return getStyle("icon"_n); }
  void setIcon(const Value& icon) { setStyle("icon"_n, icon); }
  // Beside the icon: "right", "left", "top", "bottom".
  const QString& labelPlacement() const { return labelPlacement_; }
  void setLabelPlacement(const QString& placement);
  bool toggle() const { return toggle_; }  // a click turns `selected` over
  void setToggle(bool toggle);
  virtual bool selected() const { return selected_; }
  virtual void setSelected(bool selected);
  bool emphasized() const { return emphasized_; }  // the default button
  void setEmphasized(bool emphasized);
  KV_MEMBER(Value, data, setData)

 public:
  TextField* textField() const { return textField_; }  // none without a label
  Node* skin() const { return skin_.node(); }
  Node* iconNode() const { return icon_.node(); }
  bool isHeld() const { return isPressed_; }  // by the pointer
  double baselinePosition() const override;
  void setEnabled(bool enabled) override;
  void drawFocus(bool shown) override;  // only for those who use keys

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

  virtual void clicked(Event& event);  // before anybody else hears of the click
  virtual void turnOver();             // `selected`, by whomever
  QString state() const;               // "up", "selectedOver", ...
  virtual void showSkin(const QString& state);
  virtual void showIcon(const QString& state);
  virtual uint32_t labelColor() const;
  virtual Value lookFor(const QString& state, const QString& kind) const;  // kind: "Skin", "Icon"
  virtual Edges paddings() const;

 private:
  enum class Phase : uint8_t { Up, Over, Down };

  void setPhase(Phase phase);
  void rolledOver(PointerEvent& event);
  void rolledOut();
  void pressed();
  void released();
  void keyPressed(KeyboardEvent& event);
  void keyReleased(KeyboardEvent& event);
  void stateChanged();
  bool isColumn() const;
  double gap() const;
  QSizeF textSize() const;
  void placeContent(QSizeF size);

  StyledNode skin_{Layer::Behind};
  StyledNode icon_{Layer::Above};
  Ref<TextField> textField_;
  QString label_ = QStringLiteral("");
  QString labelPlacement_ = QStringLiteral("right");
  Phase phase_ = Phase::Up;
  bool isPressed_ = false;
  bool toggle_ = false;
  bool selected_ = false;
  bool emphasized_ = false;
  bool formatIsStale_ = true;
};

}  // namespace sarvik
