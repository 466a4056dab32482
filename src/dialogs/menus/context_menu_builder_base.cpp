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
#include "stage/stage_container.h"

namespace sarvik {

KV_REGISTER(ContextMenuBuilderBase, Object, "").feature(BuildsMenu{MxContextMenu::Widget});

namespace {

// --- properties ---

void gatherFlagged(const PropertyDescriptors& descriptors, PropertyDescriptors& found, int depth) {
  constexpr int deepest = 8;  // a group may name itself
  for (const Ref<PropertyDescriptor>& line : descriptors) {
    if (line->getFlagValue("includeInMenu").toBoolean()) {
      found.push_back(line->clone());
      continue;
    }
    if (depth < deepest) gatherFlagged(ComponentService::instance().linesInGroup(*line), found, depth + 1);
  }
}

PropertyDescriptors descriptorsOf(Component& component) {
  const Ref<Object> description =
      PropertyInspectorAdapter::instance().createDescription(make<List>(std::vector<Value>{&component}));
  PropertyDescriptors descriptors;
  for (const Value& line : itemsOf(memberOf(description, "propertyDescriptors"_n)))
    descriptors.emplace_back(line.as<PropertyDescriptor>());
  return descriptors;
}

void createMenuItemDataFromDescriptor(MenuItems& items, const PropertyDescriptor& line, Component& target) {
  QString variable = line.variable();
  if (const qsizetype place = variable.indexOf(u"chart."); place >= 0) variable.remove(place, 6);
  const auto commit = [&](const Value& value) {
    return whileAlive(&target, [&target, variable, value] {
      PropertyInspectorAdapter::instance().validateAndCommitProperty(&target, variable, value);
    });
  };
  if (line.type() == u"button") items.add(line.name(), {}, commit(0));
  if (line.type() != u"enum" && line.type() != u"enumeration" && line.type() != u"ReplaceByEditor") return;
  const QString present = PropertyInspectorAdapter::instance().processBeforeEdit(&target, variable).toText();
  MenuItems options;
  for (const QString& option : line.enumeration().split(u',')) {
    MenuItemData& entry = options.add(option, {}, commit(option));
    entry.setType(option == present ? "check" : "");
    entry.setToggled(option == present);
  }
  items.addSubmenu(line.name(), options);
}

// --- the clipboard ---

void pasteBeside(SarvikComponentContainer& wrapper) {
  SarvikClipboard& clipboard = SarvikClipboard::instance();
  if (isDockableEnvironment(wrapper.chart())) {
    clipboard.paste(dynamic_cast<Container*>(wrapper.parent()));
    return;
  }
  auto* canvas = findParentOfType<IKvAbsoluteLayoutContainer>(&wrapper);
  const Ref<Component> pasted = canvas ? clipboard.paste() : nullptr;
  if (!pasted) return;
  const Container* original = clipboard.lastCopiedInstance();
  if (!original || !original->stage()) {
    if (auto* layer = dynamic_cast<IAbsoluteCanvas*>(canvas)) layer->placeComponent({}, *pasted);
    return;
  }
  constexpr double aside = 10;
  canvas->placeComponentAt(original->localToGlobal({}), pasted);
  if (Component* placed = canvas->lastPlacedWidget()) placed->move(placed->x() + aside, placed->y() + aside);
}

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
    const auto written = std::make_shared<Value>();
    dialog->preInvokeCallBack = [written](const Value& parameter) { *written = parameter; };
    dialog->postInvokeCallBack = whileAlive(&value, [&value, written](const QString& result) {
      if (!result.isNull() && written->isText()) value.pollValueReturn(*written);
    });
  }
  dialog->show();
}

void addActions(MenuItems& items, SarvikValue& value) {
  for (const Value& item : value.actions()->toArray())
    if (const Ref<SarvikDataAction> action = item.as<SarvikDataAction>())
      items.add(action->name(), "action",
                whileAlive(&value, [action, &value] { askAndInvoke(*action, value); }));
}

void addPoints(MenuItems& items, const std::vector<Value>& providers) {
  bool isFirst = true;
  for (const Value& provider : providers) {
    auto* value = provider.as<SarvikValue>();
    if (!value || value->actions()->length() == 0) continue;
    if (std::exchange(isFirst, false)) items.addSeparator();
    if (providers.size() == 1) return addActions(items, *value);
    MenuItems actions;
    addActions(actions, *value);
    items.addSubmenu(value->name(), actions);
  }
}

// --- by the kind of target ---

void addWidgetCommands(MenuItems& items, SarvikComponentContainer& wrapper) {
  items.addSeparator();
  items.add("Copy", "copy", whileAlive(&wrapper, [&wrapper] { SarvikClipboard::instance().copy(wrapper); }));
  if (!SarvikClipboard::instance().isEmpty())
    items.add("Paste", "paste", whileAlive(&wrapper, [&wrapper] { pasteBeside(wrapper); }));
  if (auto* panel = dynamic_cast<DockablePanel*>(wrapper.parent() ? wrapper.parent()->parent() : nullptr)) {
    items.addSeparator();
    items.add("Print", "print", whileAlive(panel, [panel] { panel->print(); }));
  }
  addPoints(items, itemsOf(wrapper.sarvikDataProviders()));
}

void closeAllBut(ISarvikDocumentNavigator& navigator, const Node* spared) {
  for (const Ref<Node>& document : std::vector(navigator.children().content))
    if (document != spared) navigator.removeChild(document);
}

void addDashboardCommands(MenuItems& items, SarvikStageContainer& stage) {
  const Ref<ISarvikDocumentNavigator> navigator =
      NavigationManagerAdapter::instance().sarvikDocumentNavigator();
  if (!navigator) return;
  const auto add = [&](const char* label, const char* id, bool enabled, std::function<void()> command) {
    items.add(label, id, whileAlive(&stage, std::move(command))).setEnabled(enabled);
  };
  const bool hasFile = !stage.fileToSave().isEmpty(), hasOthers = navigator->numChildren() > 1;
  add("Duplicate dashboard", "duplicateDashboard", true,
      [&stage] { SarvikClipboard::instance().duplicateDashboard(&stage); });
  add("Reload dashboard", "reloadDashboard", hasFile, [&stage] { stage.reloadDashboard(); });
  add("Copy URL link", "copyURLLink", hasFile, [&stage] { setClipboardText(stage.getURLLink()); });
  if (!SarvikClipboard::instance().isEmpty() && stage.numChildren() == 0) {
    items.addSeparator();
    add("Paste", "paste", true, [&stage] { pasteInto(stage); });
  }
  items.addSeparator();
  add("Close", "close", true, [&stage, navigator] { navigator->removeChild(&stage); });
  add("Close Others", "closeOthers", hasOthers, [&stage, navigator] { closeAllBut(*navigator, &stage); });
  add("Close All", "closeAll", hasOthers, [navigator] { closeAllBut(*navigator, nullptr); });
}

}  // namespace

bool ContextMenuBuilderBase::isContextMenuAllowed(Object& object) {
  if (const IContextMenuController* controller = KvContextMenuManager::instance().controller())
    return controller->isContextMenuAllowed(&object);
  const auto* stage = findParentOfType<ISarvikStageContainer>(&object);
  return stage && stage->allowContextMenuInViewer();
}

PropertyDescriptors ContextMenuBuilderBase::getMenuPropertyDescriptors(
    const PropertyDescriptors& descriptors) {
  PropertyDescriptors found;
  gatherFlagged(descriptors, found, 0);
  return found;
}

Ref<Menu> ContextMenuBuilderBase::buildMenu(Component& component) const {
  if (!isContextMenuAllowed(component)) return nullptr;
  MenuItems items;
  createMenuDataProvider(items, component);
  if (items.isEmpty()) return nullptr;
  const auto menu = make<Menu>();
  menu->setStyleName("dialogMenu");
  menu->setDataProvider(items.list());
  menu->addEventListener("itemClick"_n, Listener(menu, [](Event& event) {
                           const auto* click = dynamic_cast<ListEvent*>(&event);
                           const auto* entry = click ? click->item.as<MenuItemData>() : nullptr;
                           if (entry && entry->command) entry->command();
                         }));
  return menu;
}

void ContextMenuBuilderBase::createMenuDataProvider(MenuItems& items, Component& target) const {
  for (const Ref<PropertyDescriptor>& line : getMenuPropertyDescriptors(descriptorsOf(target)))
    createMenuItemDataFromDescriptor(items, *line, target);
  if (auto* wrapper = dynamic_cast<SarvikComponentContainer*>(target.parent()))
    addWidgetCommands(items, *wrapper);
  if (auto* stage = dynamic_cast<SarvikStageContainer*>(&target)) addDashboardCommands(items, *stage);
}

}  // namespace sarvik
