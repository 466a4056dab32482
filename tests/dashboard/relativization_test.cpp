/*
 * Checks that making ords relative, moving them and renaming their values reaches the right
 * objects below a root wrapper. Wrappers count passes and values, Points and definitions take the
 * real changes, and errors collects what a failing item logs. The last tests record operations in
 * a RelativizationHistory first and replay them on content added afterwards.
 */
#include <gtest/gtest.h>

#include "dashboard/dashboard_parts.h"
#include "dashboard/relativization/display_names.h"
#include "dashboard/relativization/relativization_helper.h"
#include "dashboard/relativization/relativization_history.h"
#include "error_log.h"

namespace sarvik {
namespace {

using namespace parts;

class Relativization : public testing::Test {
 protected:
  Ref<Wrapper> widget(Container& parent, const Ref<Point>& point) {
    auto widget = parent.add(make<Wrapper>());
    widget->setPoint(point);
    return widget;
  }
  static Ref<Point> point(const char* host, const char* ord) {
    auto point = make<Point>();
    point->setHost(host);
    point->setOrd(ord);
    return point;
  }
  static Ref<SarvikValue> value(const char* ord, const char* query = nullptr) {
    auto value = make<SarvikValue>();
    value->setDisplayName("given");
    value->setDataDefinition(describedPoint(ord));
    value->setQueryId(query);
    return value;
  }

  QStringList errors;
  Ref<Wrapper> root = make<Wrapper>();

 private:
  // Declared after errors, since it refers to that list: made later and gone earlier.
  const ErrorLog log_{errors};
};

TEST_F(Relativization, StopsWhereSomethingElseBegins) {
  root->setComponentOrd("slot:/root");
  const auto plain = point("server", "slot:/a"), apart = point("server", "slot:/b"),
             included = point("server", "");
  // This host makes Point::relativize throw, ahead of points that must still be reached.
  widget(*root, point("broken", ""));
  widget(*root, plain);
  const auto component = widget(*root, nullptr);
  component->setComponentOrd("slot:/component");
  widget(*component, apart);
  widget(*root->add(make<Include>()), included);

  RelativizationHelper::relativize(root, true);
  EXPECT_EQ(plain->host() + plain->ord(), "slot:/a");
  // Neither is touched: one lies in a wrapper with its own component ord, the other in an Include.
  // The root has such an ord too, but as the starting point it doesn't stop the walk.
  EXPECT_EQ(apart->host() + included->host(), "serverserver");
  EXPECT_EQ(component->passes, 1) << "the container itself belongs to the outside";
  EXPECT_EQ(errors.size(), 1) << "one failure leaves the others right";
  RelativizationHelper::unrelativize(root);
  EXPECT_EQ(plain->host(), "server");

  const auto definition = describedPoint("slot:/d");
  root->setOther(definition);
  const auto move = [&] {
    return RelativizationHelper::findAndReplace(root, "/d", "/z", FIND_REPLACE_OPERATION_NODE_ORD).size();
  };
  // slot:/d becomes slot:/z, one change; the second run finds no /d left and returns none.
  EXPECT_EQ(move(), 1u);
  EXPECT_EQ(definition->navOrd(), "slot:/z");
  EXPECT_TRUE(definition->updateInProgress());
  EXPECT_EQ(move(), 0u);
}

TEST_F(Relativization, GivesValuesTheNamesOfTheirPlace) {
  const auto moved = value("station:|slot:/new/a"), elsewhere = value("station:|slot:/old"),
             queried = value("station:|slot:/new/b", "query"), relative = value("slot:new");
  root->data = make<ObservableList>(std::vector<Value>{moved, elsewhere, queried, relative, make<Point>()});
  const auto empty = root->add(make<Wrapper>());

  RelativizationHelper::updateDisplayNamesOnLoad(root);
  // One of the four values is handed over; the Wrapper merely counts, so no name changes here.
  EXPECT_EQ(root->updated, 1);
  EXPECT_EQ(relative->displayName(), "given");
  RelativizationHelper::resetDisplayNames(root, QStringLiteral("slot:/new"));
  EXPECT_EQ(root->reset, 1);
  EXPECT_EQ(empty->reset, -1) << "nothing shown, nothing asked";
  // With the place slot:/new taken off slot:/new/a, a is left. The others keep their names: one
  // lies elsewhere, one has a query, one is relative.
  EXPECT_EQ(moved->displayName(), "a");
  for (const auto& value : {elsewhere, queried, relative}) EXPECT_EQ(value->displayName(), "given");
}

TEST_F(Relativization, IsDoneAgainToContentThatComesLater) {
  RelativizationHistory history;
  history.unrelativize(false);
  history.findAndReplace("/a", "/b", FIND_REPLACE_OPERATION_NODE_ORD, true);
  history.findAndReplace("/b", "/c", FIND_REPLACE_OPERATION_NODE_ORD, true);
  const auto late = point("", "slot:/a"), later = point("", "slot:/a");
  root->setPoint(late);
  root->data = make<ObservableList>(std::vector<Value>{value("station:|slot:/c/x")});
  history.replay(*root, false);
  // The moves apply in the order recorded, /a to /b to /c. The host is still empty, so the
  // unrelativize recorded with false has not set it.
  EXPECT_EQ(late->host() + late->ord(), "slot:/c");
  EXPECT_EQ(root->reset, 1);
  root->setPoint(later);
  history.replay(*root, false);
  EXPECT_EQ(later->ord(), "slot:/a") << "nothing was left to come";
}

TEST_F(Relativization, OfLateContentTakesNoLongerAfterWeeksOfSavingAndMoving) {
  const char* places[] = {"slot:/a", "slot:/b", "slot:/c"};
  RelativizationHistory history;
  for (int day = 0; day < 100; ++day) {
    history.relativize(true, true);
    history.unrelativize(true);
    history.findAndReplace(
        places[day % 3], places[(day + 1) % 3],
        FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH | FIND_REPLACE_OPERATION_DATA_STRINCT_PATH, true);
  }
  history.relativize(true, true);
  const auto late = describedPoint("slot:/a/x");
  root->setOther(late);
  history.replay(*root, false);
  // 100 moves around a ring of three places: 100 % 3 = 1, so a ends as b.
  EXPECT_EQ(late->navOrd(), "slot:/b/x");
  // Replayed one by one, 100 days of both directions and the last relativize would count 201
  // passes.
  EXPECT_EQ(root->passes, 2);
}

}  // namespace
}  // namespace sarvik
