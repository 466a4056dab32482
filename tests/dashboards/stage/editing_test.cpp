// What the stage and the includes do for an editor.

#include "dashboards/stage/small_editor.h"
#include "dashboards/stage/stage_documents.h"
#include "docking/selection/selection_manager.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/navigation/synch_manager.h"
#include "stage/includes/kvml_include.h"
#include "toolkit/input/data_drag.h"

namespace sarvik {
namespace {

// Looks an ord up by label in its own table, which a test fills beforehand. QHash gives a null
// string for a label that is not there, so that is how an unknown document looks to the caller.
// The other three members do nothing.
struct DocumentsList : Object, ISarvikNodeDocumentsList {
  QString getDocumentOrd(const QString& label) const override { return ords.value(label); }
  void setSearchViewName(const QString&) override {}
  void clearDashboardName() override {}
  void refresh() override {}

  QHash<QString, QString> ords;
};

struct StageEditing : StageDocumentsTest, WithSmallEditor {
  void showInclude(const QString& ord) {
    show(page("main",
              QString(R"(<components:KVMLInclude id="inc" width="600" height="400" ord="%1"/>)").arg(ord)));
  }
  KVMLInclude& include() const { return find<KVMLInclude>("inc"); }

  // From the bottom up: "doc" for the document, "veil", and the members that the editors work on.
  QString layers() const {
    // Children come in drawing order, so the first one that is no renderer panel is taken for the
    // document and a later one for the veil. The renderer cache is skipped, since it would
    // otherwise be read as a layer.
    QStringList names;
    for (Node* child : stage().getChildren())
      if (const auto* panel = dynamic_cast<RendererPanel*>(child))
        names += panel->member;
      else if (child->name() != "itemRendererCache")
        names += names.isEmpty() ? "doc" : "veil";
    return names.join(' ');
  }
  void closeTopEditor() {
    // The Ref keeps the editor alive through its own closing event, even when the handler takes it
    // off the stage.
    const Ref<Node> top = stage().getChildAt(stage().numChildren() - 1);
    top->dispatchEvent(*make<CloseEditorEvent>(CloseEditorEvent::ACCEPT));
    frame();
  }
};

TEST_F(StageEditing, StacksRendererEditorsOverAVeilAndSavesNoneOfThem) {
  show(page("main", R"(<dockable:ClosablePanel id="panel"><mx:Canvas/></dockable:ClosablePanel>)"));
  const QString plain = save();
  SelectionManager::instance().setSelectedPanel(&find<ClosablePanel>("panel"));
  const auto edit = [&](const char* member) {
    stage().initRendererComponentEditor(*make<Canvas>(), find("title"), member);
    frame();
    return layers();
  };
  // The veil lies directly under the topmost editor. Opening "b" lifts it above "a", and asking
  // for "a" again raises the editor that is already open instead of adding a second one.
  EXPECT_EQ(edit("a"), "doc veil a");
  EXPECT_EQ(edit("b"), "doc a veil b");
  EXPECT_EQ(edit("a"), "doc b veil a");
  EXPECT_EQ(save(), plain);
  closeTopEditor();
  EXPECT_EQ(layers(), "doc veil b");
  closeTopEditor();
  EXPECT_EQ(layers(), "doc");
  EXPECT_EQ(SelectionManager::instance().selectedPanel(), &find<ClosablePanel>("panel"));

  // An editor left open goes with its document: after "next" is opened, the new editor "c" stands
  // alone over the veil.
  edit("left open");
  open(put("next"));
  EXPECT_EQ(edit("c"), "doc veil c");
}

TEST_F(StageEditing, AnIncludeOffersItsButtonsInEditModeOnly) {
  showInclude(put("a"));
  KVMLIncludeOverlay& overlay = *include().overlay();
  EXPECT_FALSE(overlay.visible());
  editor->setApplicationMode("edit");
  frame();
  const auto tapOn = [&](const Node* button) {
    tap(centerOf(*button));
    wait(300);
  };
  tapOn(overlay.refreshButton());
  // The first fetch came from showing the include, the second from the refresh button.
  EXPECT_EQ(fetches("a"), 2);
  editor->choice = put("b");
  tapOn(overlay.browseButton());
  EXPECT_EQ(titleOn(*include().modelContainer()), "b");
  tapOn(overlay.editButton());
  EXPECT_EQ(editor->opened, QStringList{ordOf("b")});
  editor->setApplicationMode("view");
  EXPECT_FALSE(overlay.visible());
}

TEST_F(StageEditing, AnIncludeShowsTheDashboardThatIsDroppedOnIt) {
  showInclude(put("a"));
  editor->setApplicationMode("edit");
  frame();
  const auto list = make<DocumentsList>();
  // The label decides, not the ord "x" that the dragged record carries. "Second" leads to "b"
  // through this table, while "Unknown" finds nothing there and leaves "a" in place.
  list->ords["Second"] = put("b");
  SynchManager::instance().setDocumenetlist(list);
  const auto drop = [&](const char* label) {
    const auto source = make<DragSource>();
    source->addData(make<List>(std::vector<Value>{Record::of({{"label", label}, {"ord", "x"}})}), "items"_n);
    touch(TouchPoint::State::Pressed, {900, 600});
    EXPECT_TRUE(DataDrag::doDrag(find("title"), source, *make<PointerEvent>()));
    // The drag needs moves between the press at 900, 600 and the release at 300, 200, where the
    // include takes the drop.
    touch(TouchPoint::State::Moved, {310, 210});
    touch(TouchPoint::State::Moved, {300, 200});
    touch(TouchPoint::State::Released, {300, 200});
    wait(300);
    return titleOn(*include().modelContainer());
  };
  EXPECT_EQ(drop("Unknown"), "a");
  EXPECT_EQ(drop("Second"), "b");
}

}  // namespace
}  // namespace sarvik
