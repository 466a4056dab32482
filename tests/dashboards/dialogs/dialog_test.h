/*
 * Finds, holds, touches and picks pop-ups for the dialog tests, with the set-points document
 * opened before each one. Lookups search the pop-up layer anew on each call, so a pick goes to the
 * list that is topmost at that moment.
 */
#pragma once

#include "dashboards/dashboard_test.h"
#include "toolkit/choices/combo_box.h"
#include "toolkit/menus/menu.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

// Works pop-ups by finger.
struct DialogTest : DashboardTest {
  void SetUp() override { open("file:!kvml/set-points.kvml"); }

  template <class T>
  static T* shown() {  // the topmost one
    T* found = nullptr;
    // Later children lie above earlier ones, so the search runs to the end and the last match
    // wins.
    for (const Ref<Node>& popUp : Stage::instance().layer(Stage::Layer::PopUps).children().content)
      if (auto* one = dynamic_cast<T*>(popUp.get())) found = one;
    return found;
  }
  template <class T>
  static T& popUp() {
    if (!shown<T>()) throw Error("No such pop-up is shown");
    return *shown<T>();
  }
  static QString labelsOf(const ListBase& list) {
    QStringList labels;
    for (int index = 0; index < list.itemCount(); ++index) labels += list.itemToLabel(list.itemAt(index));
    return labels.join(u'|');
  }
  static bool isOnScreen(const Node& node) {
    return QRectF(QPointF(), Stage::instance().ownSize())
        .contains(node.toStage().mapRect(QRectF(QPointF(), node.ownSize())));
  }

  void touchOn(const Node& node) { tap(centerOf(node)); }
  void hold(const QString& path) {
    const QPointF place = centerOf(find<Node>(path));
    touch(TouchPoint::State::Pressed, place);
    // A finger never rests quite still; this small shift must not break the hold.
    touch(TouchPoint::State::Moved, place + QPointF(2, 1));
    wait(800);
    touch(TouchPoint::State::Released, place);
    wait(100);
  }
  void pick(ListBase& list, const QString& label) {
    const int index = int(labelsOf(list).split(u'|').indexOf(label));
    if (index < 0) throw Error(label + " is not among " + labelsOf(list));
    // A row outside the visible part may not exist yet, so the list scrolls and draws a frame
    // before `rowAt` is asked.
    list.scrollToIndex(index);
    frame();
    touchOn(*list.rowAt(index));
  }
  void pick(const QString& label) { pick(popUp<ListBase>(), label); }
  void pick(ComboBox& box, const QString& label) {
    // The touch opens the drop-down, which is then the topmost list for the pick.
    touchOn(box);
    pick(label);
  }
};

}  // namespace sarvik
