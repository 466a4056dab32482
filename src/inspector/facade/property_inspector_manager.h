/*
 * Puts the full editable interface in front of whichever inspector the `currentPropertyInspector`
 * hook yields. Members of the base interface go straight through, while those of
 * IPropertyInspectorEditable go through ask() and tell(), which first find out by a cast whether
 * the current inspector has them. The manager has no state of its own, so a newly installed
 * inspector takes effect with the next call. The hook must have an inspector to give before a
 * forwarding member is called.
 */
#pragma once

#include "core/hook.h"
#include "inspector/facade/iproperty_inspector.h"

namespace sarvik {

// The installed function returns a reference, so its inspector must outlive the call. It must not
// yield the manager itself, or each forwarded call would come back here without end.
inline Hook<IPropertyInspector&()> currentPropertyInspector("currentPropertyInspector");

// The one door through which actions, queries, menus, copies and editors read and write properties. It
// forwards to the installed inspector. What only a visible inspector can do is
// left undone.
class PropertyInspectorManager final : public IPropertyInspectorEditable {
 public:
  static PropertyInspectorManager& instance();
  static IPropertyInspector& propertyInspector() { return currentPropertyInspector(); }
  // True if the current inspector has pages of editor lines. It says nothing about whether a
  // target accepts a value.
  static bool isEditable() { return instance().editable(); }
  // The object itself or the nearest `parent` of that class; none for an object without such a member.
  static Ref<Object> findParentOfType(Object* object, const ClassInfo& type);
  // For components that have changed what a shown inspector displays.
  static void refreshShownInspector();

  Value processBeforeEdit(Object* target, Name property) override;
  QString validateAndCommitProperty(Object* target, Name property, const Value& value,
                                    bool bindingExpression = false) override;

  IPropertyDescriber* propertyDescriber() const override { return propertyInspector().propertyDescriber(); }
  void setPropertyDescriber(IPropertyDescriber* describer) override {
    propertyInspector().setPropertyDescriber(describer);
  }
  IPropertyProcessor* propertyProcessor() const override { return propertyInspector().propertyProcessor(); }
  // Changes the current inspector, not the manager: an inspector that is installed later brings
  // its own processor.
  void setPropertyProcessor(IPropertyProcessor* processor) override {
    propertyInspector().setPropertyProcessor(processor);
  }
  Value data() const override { return propertyInspector().data(); }
  void setData(const Value& data) override { propertyInspector().setData(data); }
  Value initialData() const override { return propertyInspector().initialData(); }
  void setInitialData(const Value& selection) override { propertyInspector().setInitialData(selection); }
  void ensureVisible(Object* component) override { propertyInspector().ensureVisible(component); }
  Stage* stage() const override { return propertyInspector().stage(); }
  // Callers must expect null here, whatever inspector is installed.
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
  // -1 stands for no open page; the default of ask() would be 0, which is a valid index.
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
  // Null for an inspector that has only the base interface, such as PropertyInspectorNonVisible.
  // ask() and tell() both rest on this test.
  Editable* editable() const { return dynamic_cast<Editable*>(&propertyInspector()); }

  // Without an editable inspector the caller gets `otherwise`, which by default is null for the
  // handlers and false for the flags.
  template <class Result>
  Result ask(Result (Editable::*getter)() const, Result otherwise = {}) const {
    const Editable* inspector = editable();
    return inspector ? (inspector->*getter)() : otherwise;
  }
  // The method's type and the values are deduced apart. Tying them together would fail for
  // setTitle(), where the parameter is `const QString&` but the value is deduced as QString.
  template <class Method, class... Values>
  void tell(Method method, const Values&... values) {
    if (Editable* inspector = editable()) (inspector->*method)(values...);
  }
};

}  // namespace sarvik
