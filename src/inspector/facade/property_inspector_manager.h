#pragma once

#include "inspector/facade/iproperty_inspector.h"

namespace sarvik {

// The one door through which actions, queries, menus, copies and editors read and write properties. It
// forwards to the installed inspector; without one that is an Error. What only a visible inspector can do is
// left undone.
class PropertyInspectorManager final : public IPropertyInspectorEditable {
 public:
  static PropertyInspectorManager& instance();
  static IPropertyInspector* propertyInspector() { return instance().inspector_; }
  static void setPropertyInspector(IPropertyInspector* inspector) { instance().inspector_ = inspector; }
  static bool isEditable() { return instance().editable(); }
  // The object itself or the nearest `parent` of that class; none for an object without such a member.
  static Ref<Object> findParentOfType(Object* object, const ClassInfo& type);
  // For components that have changed what a shown inspector displays.
  static void refreshShownInspector();

  Value processBeforeEdit(Object* target, Name property) override;
  QString validateAndCommitProperty(Object* target, Name property, const Value& value,
                                    bool bindingExpression = false) override;

  IPropertyDescriber* propertyDescriber() const override { return installed().propertyDescriber(); }
  void setPropertyDescriber(IPropertyDescriber* describer) override {
    installed().setPropertyDescriber(describer);
  }
  IPropertyProcessor* propertyProcessor() const override { return installed().propertyProcessor(); }
  void setPropertyProcessor(IPropertyProcessor* processor) override {
    installed().setPropertyProcessor(processor);
  }
  Value data() const override { return installed().data(); }
  void setData(const Value& data) override { installed().setData(data); }
  Value initialData() const override { return installed().initialData(); }
  void setInitialData(const Value& selection) override { installed().setInitialData(selection); }
  void ensureVisible(Object* component) override { installed().ensureVisible(component); }
  Stage* stage() const override { return inspector_ ? inspector_->stage() : nullptr; }
  IAdvancedPropertyInspector* getAdvancedPI() const { return nullptr; }

  IEditorHighlightHandler* editorHighlightHandler() const override {
    return ask(&Editable::editorHighlightHandler);
  }
  void setEditorHighlightHandler(IEditorHighlightHandler* handler) override {
    tell(&Editable::setEditorHighlightHandler, handler);
  }
  IEditorLineDragDropHandler* editorLineDragDropHandler() const override {
    return ask(&Editable::editorLineDragDropHandler);
  }
  void setEditorLineDragDropHandler(IEditorLineDragDropHandler* handler) override {
    tell(&Editable::setEditorLineDragDropHandler, handler);
  }
  IGalleryBridge* galleryBridge() const override { return ask(&Editable::galleryBridge); }
  void setGalleryBridge(IGalleryBridge* bridge) override { tell(&Editable::setGalleryBridge, bridge); }
  bool sortPages() const override { return ask(&Editable::sortPages); }
  void setSortPages(bool sort) override { tell(&Editable::setSortPages, sort); }
  bool showCaption() const override { return ask(&Editable::showCaption); }
  void setShowCaption(bool show) override { tell(&Editable::setShowCaption, show); }
  bool disableKeyboard() const override { return ask(&Editable::disableKeyboard); }
  void setDisableKeyboard(bool disable) override { tell(&Editable::setDisableKeyboard, disable); }
  QString title() const override { return ask(&Editable::title, QString("")); }
  void setTitle(const QString& title) override { tell(&Editable::setTitle, title); }
  int selectedIndex() const override { return ask(&Editable::selectedIndex, -1); }
  void setSelectedIndex(int index) override { tell(&Editable::setSelectedIndex, index); }
  void selectAccordionPageByName(const QString& page) override {
    tell(&Editable::selectAccordionPageByName, page);
  }
  void updateNow() override { tell(&Editable::updateNow); }
  void updateLater(double milliseconds) override { tell(&Editable::updateLater, milliseconds); }

 private:
  using Editable = IPropertyInspectorEditable;

  PropertyInspectorManager() = default;
  IPropertyInspector& installed() const;
  Editable* editable() const { return dynamic_cast<Editable*>(inspector_); }

  template <class Result>
  Result ask(Result (Editable::*getter)() const, Result otherwise = {}) const {
    const Editable* inspector = editable();
    return inspector ? (inspector->*getter)() : otherwise;
  }
  template <class Method, class... Values>
  void tell(Method method, const Values&... values) {
    if (Editable* inspector = editable()) (inspector->*method)(values...);
  }

  IPropertyInspector* inspector_ = nullptr;
};

}  // namespace sarvik
