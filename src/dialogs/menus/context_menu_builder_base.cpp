/*
 * Gathers the entries of a context menu for one component and carries out the entry that is
 * clicked. buildMenu asks for permission, lets createMenuDataProvider fill a MenuItems list and
 * wires the clicks to menuItemClickHandler, which passes the clicked entry to executeMenuCommand.
 * Nothing is kept in the builder between the two: an entry carries its own target, id, value and
 * descriptor, and these decide which branch runs. An id added here therefore needs its counterpart
 * in executeOnWidget, executeOnDashboard or executeMenuCommand.
 */
#include "dialogs/menus/context_menu_builder_base.h"

#include "canvas/wrapper/component_container.h"
#include "dashboard/clipboard/clipboard.h"
#include "dashboard/contracts/ikv_absolute_layout_container.h"
#include "dashboard/walks/parent_search.h"
#include "dialogs/menus/kv_context_menu_manager.h"
#include "dialogs/points/data_action_dlg.h"
#include "docking/contracts/iabsolute_canvas.h"
#include "docking/panels/dockable_panel.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "platform/clipboard.h"
#include "registry/component_service.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "runtime/texts/string_util.h"
#include "stage/stage_container.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

KV_REGISTER(ContextMenuBuilderBase, Object, "").feature(BuildsMenu{MxContextMenu::Widget});

namespace {

// --- properties ---

void gatherFlagged(const PropertyDescriptors& descriptors, PropertyDescriptors& found, int depth) {
  // Depth starts at 0, so lines are looked at down to eight groups below the first list; without
  // the bound a group that names itself would recurse forever.
  constexpr int deepest = 8;  // a group may name itself
  for (const Ref<PropertyDescriptor>& line : descriptors) {
    if (line->getFlagValue("includeInMenu").toBoolean()) {
      // A flagged line is taken as a whole, as a clone, and its own group is not searched any
      // further.
      found.push_back(line->clone());
      continue;
    }
    if (depth < deepest) gatherFlagged(ComponentService::instance().linesInGroup(*line), found, depth + 1);
  }
}

// The inspector describes a selection, so the component goes in as a list of one.
PropertyDescriptors descriptorsOf(Component& component) {
  const Ref<Object> description =
      PropertyInspectorAdapter::instance().createDescription(make<List>(std::vector<Value>{&component}));
  PropertyDescriptors descriptors;
  for (const Value& line : itemsOf(memberOf(description, "propertyDescriptors"_n)))
    descriptors.emplace_back(line.as<PropertyDescriptor>());
  return descriptors;
}

// Descriptors name a property as seen from the wrapper, while entries target the widget itself:
// "chart.title" becomes "title".
QString variableOnWidget(const PropertyDescriptor& line) {
  return StringUtil::replaceFirst(line.variable(), u"chart.", {});
}

// A button becomes one entry and the three enumerated types become a submenu of options; a line of
// another type adds nothing. These entries have no id, since executeMenuCommand recognises them by
// their descriptor.
void createMenuItemDataFromDescriptor(MenuItems& items, PropertyDescriptor& line, Component& target) {
  const auto add = [&](MenuItems& list, const QString& label, const Value& value) -> MenuItemData& {
    MenuItemData& entry = list.add(label, {}, &target);
    entry.setDescriptor(&line);
    entry.setValue(value);
    return entry;
  };
  if (line.type() == u"button") add(items, line.name(), 0);
  if (line.type() != u"enum" && line.type() != u"enumeration" && line.type() != u"ReplaceByEditor") return;
  // The current value is compared as text with each option. With the enumeration "left,right" and
  // the value "right", both options are added and only "right" gets the check. Options are not
  // trimmed, so a blank after a comma would belong to the option.
  const QString present =
      PropertyInspectorAdapter::instance().processBeforeEdit(&target, variableOnWidget(line)).toText();
  MenuItems options;
  for (const QString& option : line.enumeration().split(u',')) {
    MenuItemData& entry = add(options, option, option);
    entry.setType(option == present ? "check" : "");
    entry.setToggled(option == present);
  }
  items.createSubmenuItem(line.name(), options);
}

// --- the clipboard ---

void pasteBeside(SarvikComponentContainer& wrapper) {
  // In a dockable environment the clipboard pastes straight into the container around the wrapper.
  // On an absolute canvas the component is pasted loose first and then has to be placed.
  SarvikClipboard& clipboard = SarvikClipboard::instance();
  if (isDockableEnvironment(wrapper.chart())) {
    clipboard.paste(dynamic_cast<Container*>(wrapper.parent()));
    return;
  }
  auto* canvas = findParentOfType<IKvAbsoluteLayoutContainer>(&wrapper);
  const Ref<Component> pasted = canvas ? clipboard.paste() : nullptr;
  if (!pasted) return;
  const Container* original = clipboard.lastCopiedInstance();
  // Without an original on the stage there is no position to go by, so the copy gets the default
  // one.
  if (!original || !original->stage()) {
    if (auto* layer = dynamic_cast<IAbsoluteCanvas*>(canvas)) layer->placeComponent({}, *pasted);
    return;
  }
  constexpr double aside = 10;
  // The copy is placed where the original is and then shifted, so that it doesn't cover it
  // exactly: placed at 40, 60 it ends at 50, 70.
  canvas->placeComponentAt(original->localToGlobal({}), pasted);
  if (Component* placed = canvas->lastPlacedWidget()) placed->move(placed->x() + aside, placed->y() + aside);
}

// Pasted content needs a panel to live in, so a new one that fills the dashboard is added first.
// The menu offers this only while the dashboard has no children.
void pasteInto(ISarvikStageContainer& stage) {
  DockablePanel* panel = stage.add(make<DockablePanel>());
  panel->setPercentWidth(100);
  panel->setPercentHeight(100);
  SarvikClipboard::instance().paste(panel);
}

// --- points ---

void askAndInvoke(SarvikDataAction& action, SarvikValue& value) {
  const auto dialog = make<SarvikDataActionDlg>();
  dialog->action = &action;
  dialog->sarvikValue = &value;
  if (action.name() == u"Set") {  // the value shows what was written as soon as the host has taken it
    // Shared by both callbacks, which run after this function has returned: the first stores the
    // parameter, the second reads it.
    const auto written = std::make_shared<Value>();
    dialog->preInvokeCallBack = [written](const Value& parameter) { *written = parameter; };
    // This holds a bare reference to the value, hence the whileAlive guard. A null result, or a
    // parameter that isn't text, leaves the value as it was.
    dialog->postInvokeCallBack = whileAlive(&value, [&value, written](const QString& result) {
      if (!result.isNull() && written->isText()) value.pollValueReturn(*written);
    });
  }
  dialog->show();
}

// The action is the target and the point travels as the entry's value; executeMenuCommand needs
// both to open the dialog.
void addActions(MenuItems& items, SarvikValue& value) {
  for (const Value& item : value.actions()->toArray())
    if (auto* action = item.as<SarvikDataAction>())
      items.add(action->name(), "action", action).setValue(&value);
}

// A single provider puts its actions directly into the menu, several get a submenu each. Providers
// without actions are skipped but still counted: of two providers with only one having actions,
// that one still gets a submenu.
void addPoints(MenuItems& items, const std::vector<Value>& providers) {
  bool isFirst = true;
  for (const Value& provider : providers) {
    auto* value = provider.as<SarvikValue>();
    if (!value || value->actions()->length() == 0) continue;
    // The separator waits for the first provider that has actions, so none is left dangling when
    // there are no actions at all.
    if (std::exchange(isFirst, false)) items.addSeparator();
    if (providers.size() == 1) return addActions(items, *value);
    MenuItems actions;
    addActions(actions, *value);
    items.createSubmenuItem(value->name(), actions);
  }
}

// --- by the kind of target ---

void addWidgetCommands(MenuItems& items, Component& widget, SarvikComponentContainer& wrapper) {
  items.addSeparator();
  items.add("Copy", "copy", &widget);
  if (!SarvikClipboard::instance().isEmpty()) items.add("Paste", "paste", &widget);
  // Print targets the panel two levels above the widget, not the widget, because
  // executeMenuCommand looks for a DockablePanel there.
  if (auto* panel = dynamic_cast<DockablePanel*>(wrapper.parent() ? wrapper.parent()->parent() : nullptr)) {
    items.addSeparator();
    items.add("Print", "print", panel);
  }
  addPoints(items, itemsOf(wrapper.sarvikDataProviders()));
}

bool executeOnWidget(const QString& id, Component& widget) {
  // Held by a Ref so that the wrapper lasts until the command is done.
  const Ref<SarvikComponentContainer> wrapper = dynamic_cast<SarvikComponentContainer*>(widget.parent());
  if (!wrapper) return false;
  if (id == u"copy")
    SarvikClipboard::instance().copy(*wrapper);
  else if (id == u"paste")
    pasteBeside(*wrapper);
  else
    return false;
  return true;
}

void addDashboardCommands(MenuItems& items, SarvikStageContainer& stage) {
  const Ref<ISarvikDocumentNavigator> navigator =
      NavigationManagerAdapter::instance().sarvikDocumentNavigator();
  // All of these commands depend on the navigator of open documents, so without one the menu gets
  // none of them.
  if (!navigator) return;
  const bool hasFile = !stage.fileToSave().isEmpty(), hasOthers = navigator->numChildren() > 1;
  items.add("Duplicate dashboard", "duplicateDashboard", &stage);
  items.add("Reload dashboard", "reloadDashboard", &stage).setEnabled(hasFile);
  items.add("Copy URL link", "copyURLLink", &stage).setEnabled(hasFile);
  if (!SarvikClipboard::instance().isEmpty() && stage.numChildren() == 0) {
    items.addSeparator();
    items.add("Paste", "paste", &stage);
  }
  items.addSeparator();
  items.add("Close", "close", &stage);
  items.add("Close Others", "closeOthers", &stage).setEnabled(hasOthers);
  items.add("Close All", "closeAll", &stage).setEnabled(hasOthers);
}

void closeDocuments(const std::function<bool(const Node*)>& goes) {
  const Ref<ISarvikDocumentNavigator> navigator =
      NavigationManagerAdapter::instance().sarvikDocumentNavigator();
  if (!navigator) return;
  // Works on a copy of the children, since removeChild changes the list being walked; the copied
  // Refs also keep each document alive until it has been compared.
  for (const Ref<Node>& document : std::vector(navigator->children().content))
    if (goes(document)) navigator->removeChild(document);
}

// False means that the id is not a dashboard command, which lets executeMenuCommand try the same
// target as a widget.
bool executeOnDashboard(const QString& id, SarvikStageContainer& stage) {
  if (id == u"paste")
    pasteInto(stage);
  else if (id == u"duplicateDashboard")
    SarvikClipboard::instance().duplicateDashboard(&stage);
  else if (id == u"copyURLLink")
    setClipboardText(stage.getURLLink());
  else if (id == u"reloadDashboard")
    stage.reloadDashboard();
  else if (id == u"close")
    closeDocuments([&](const Node* document) { return document == &stage; });
  else if (id == u"closeOthers")
    closeDocuments([&](const Node* document) { return document != &stage; });
  else if (id == u"closeAll")
    closeDocuments([](const Node*) { return true; });
  else
    return false;
  return true;
}

}  // namespace

bool ContextMenuBuilderBase::isContextMenuAllowed(Object& object) {
  if (const IContextMenuController* controller = KvContextMenuManager::instance().controller())
    return controller->isContextMenuAllowed(&object);
  // An object outside any dashboard gets no menu.
  const auto* stage = findParentOfType<ISarvikStageContainer>(&object);
  return stage && stage->allowContextMenuInViewer();
}

PropertyDescriptors ContextMenuBuilderBase::getMenuPropertyDescriptors(
    const PropertyDescriptors& descriptors) {
  PropertyDescriptors found;
  gatherFlagged(descriptors, found, 0);
  return found;
}

// Null stands for "no menu here", either forbidden or without entries; KvContextMenuManager then
// goes on to the parent.
Ref<Menu> ContextMenuBuilderBase::buildMenu(Component& component) const {
  if (!isContextMenuAllowed(component)) return nullptr;
  MenuItems items;
  createMenuDataProvider(items, component);
  if (items.isEmpty()) return nullptr;
  const auto menu = make<Menu>();
  menu->setStyleName("dialogMenu");
  menu->setRowHeight(Design::fingerSize - 4);
  PopUps::growWithWindow(*menu);
  menu->setDataProvider(items.list());
  // The listener holds the builder by a Ref, since clicks come long after this call has returned.
  menu->addEventListener("itemClick"_n,
                         Listener(menu, [self = Ref<const ContextMenuBuilderBase>(this)](Event& event) {
                           self->menuItemClickHandler(event);
                         }));
  return menu;
}

void ContextMenuBuilderBase::menuItemClickHandler(Event& event) const {
  const auto* click = dynamic_cast<ListEvent*>(&event);
  // The entry is held while its command runs, whatever becomes of the menu meanwhile.
  if (const Ref<MenuItemData> entry = click ? click->item.as<MenuItemData>() : nullptr)
    executeMenuCommand(*entry);
}

// The order of the tests matters: a descriptor comes first, because such an entry has an ordinary
// widget as target and no id. The target is held for the whole command, and one that has gone
// yields false.
bool ContextMenuBuilderBase::executeMenuCommand(const MenuItemData& entry) const {
  const Ref<Object> target = entry.target().get();
  if (!target) return false;
  if (entry.descriptor()) {
    // The option "right" of "chart.position" is committed as "right" to "position" on the widget.
    PropertyInspectorAdapter::instance().validateAndCommitProperty(
        target, variableOnWidget(*entry.descriptor()), entry.value());
    return true;
  }
  if (auto* action = dynamic_cast<SarvikDataAction*>(target.get())) {
    if (auto* value = entry.value().as<SarvikValue>()) askAndInvoke(*action, *value);
    // False even when the dialog was opened, so an override can't tell from the result that
    // nothing happened.
    return false;
  }
  if (auto* panel = dynamic_cast<DockablePanel*>(target.get()); panel && entry.id() == u"print") {
    panel->print();
    return true;
  }
  if (auto* stage = dynamic_cast<SarvikStageContainer*>(target.get());
      stage && executeOnDashboard(entry.id(), *stage))
    return true;
  auto* widget = dynamic_cast<Component*>(target.get());
  return widget && executeOnWidget(entry.id(), *widget);
}

// Flagged properties come first, then the commands of a wrapped widget, then those of a dashboard.
// The last two tests are independent, one on the parent and one on the target itself.
void ContextMenuBuilderBase::createMenuDataProvider(MenuItems& items, Component& target) const {
  for (const Ref<PropertyDescriptor>& line : getMenuPropertyDescriptors(descriptorsOf(target)))
    createMenuItemDataFromDescriptor(items, *line, target);
  if (auto* wrapper = dynamic_cast<SarvikComponentContainer*>(target.parent()))
    addWidgetCommands(items, target, *wrapper);
  if (auto* stage = dynamic_cast<SarvikStageContainer*>(&target)) addDashboardCommands(items, *stage);
}

}  // namespace sarvik
