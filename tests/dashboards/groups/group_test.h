/*
 * Gives tests of groups short ways to show markup, reach groups and properties by id, and put
 * their state into one line of text. The lookups go through the dashboard shown last, so
 * showOnCanvas() has to come first.
 */
#pragma once

#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "canvas/properties/dynamic_property.h"
#include "dashboards/dashboard_test.h"
#include "rig/group_markup.h"

namespace sarvik {

class GroupTest : public DashboardTest {
 protected:
  using Group = KvScalableAbsoluteLayoutPanel;

  void showOnCanvas(const QString& components) { show(storedDashboard(components)); }
  Group& group(const QString& id) const { return find<Group>(id); }
  DynamicProperty& property(const QString& id) const { return find<DynamicProperty>(id); }
  QString text(const QString& path) const { return read(path).toText(); }

  // Counts within the content panel, not among the group's direct children. A child of another
  // type makes the cast throw std::bad_cast.
  static Group& child(const Group& group, int index) {
    return dynamic_cast<Group&>(*group.contentPanel()->getChildAt(index));
  }
  // "a=1 b=2*", where the star marks a shared one.
  static QString listed(const ObservableList* properties) {
    QStringList texts;
    for (const auto& one : propertiesIn(properties))
      texts += one->name() + '=' + one->value().toText() + (one->shared() ? "*" : "");
    return texts.join(' ');
  }
  // Whether exactly one error was reported, which holds all these words.
  testing::AssertionResult reportedOnce(const QStringList& words) {
    // Takes the errors out even when the check fails, so a later call sees new ones only. The size
    // is tested first because first() needs a list that is not empty.
    const QStringList reported = std::exchange(errors, {});
    const auto isThere = [&](const QString& word) { return reported.first().contains(word); };
    if (reported.size() == 1 && std::ranges::all_of(words, isThere)) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "reported: " << reported.join("; ").toStdString();
  }
};

}  // namespace sarvik
