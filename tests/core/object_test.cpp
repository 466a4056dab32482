/*
 * Tests the object model that the rest builds on: members reached by name, events, watched paths,
 * casts, weak tables, observable lists and script-like values. Most tests change a small sample
 * class and record who is told, in which order and how often. Much of it concerns lifetime: what
 * happens when a listener, a watcher or the object itself goes away in the middle of a change.
 */
#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/event.h"
#include "core/function.h"
#include "core/list.h"
#include "core/observable_list.h"
#include "core/record.h"
#include "core/watch.h"
#include "core/weak_table.h"
#include "error_log.h"

namespace sarvik {

class Tank : public Object {
  KV_OBJECT(Tank)
  KV_MEMBER(double, level, setLevel, 0)
  KV_MEMBER(QString, name, setName, "tank")
  KV_MEMBER(Ref<Tank>, next, setNext)

 public:
  // Multiplies by its argument, whatever the name says, after cutting the level to a whole number:
  // 4 and 3 give 12.
  int doubled(int by) const { return int(level()) * by; }
};

KV_REGISTER(Tank, Object, "plant").method("doubled", &Tank::doubled).event("full");

namespace {

TEST(Object, TellsNobodyWhileItIsDestroyed) {
  struct DrainingTank : Tank {
    ~DrainingTank() override { setLevel(0); }
  };
  int changes = 0;
  auto tank = make<DrainingTank>();
  tank->addEventListener("propertyChange"_n, Listener(nullptr, [&](Event&) { ++changes; }));
  tank->setLevel(3);
  tank = nullptr;
  // Only the change to 3 counts. The one made in the destructor reaches no listener, though the
  // object still has one.
  EXPECT_EQ(changes, 1);
}

// The sanitizers tell when the change goes to what was kept for the watcher.
TEST(Object, MayChangeAfterItsLastWatcherWentWithIt) {
  struct GaugedTank : Tank {
    ~GaugedTank() override {
      // The only watcher ends here, so the change that follows finds an object that was watched
      // and no longer is.
      gauge.end();
      setLevel(0);
    }
    Subscription gauge;
  };
  int readings = 0;
  auto tank = make<GaugedTank>();
  tank->gauge = watch(tank, "level", [&](const Value&) { ++readings; });
  tank->setLevel(3);
  tank = nullptr;
  // A watch reports the present value when it begins, so the readings are 0 and 3.
  EXPECT_EQ(readings, 2);
}

TEST(Object, HearsNothingWhileItIsDestroyed) {
  struct Overflow : Object {
    ~Overflow() override { source->setLevel(0); }
    Ref<Tank> source = make<Tank>();
  };
  int heard = 0;
  auto overflow = make<Overflow>();
  // The object being destroyed is itself the receiver. It counts as gone before its destructor
  // body runs, so the last change of the source is not delivered to it.
  overflow->source->addEventListener("propertyChange"_n, Listener(overflow, [&](Event&) { ++heard; }));
  overflow->source->setLevel(3);
  overflow = nullptr;
  EXPECT_EQ(heard, 1);
}

TEST(Object, MembersAreReachedByNameAndConvertToTheirDeclaredType) {
  auto tank = make<Tank>();
  EXPECT_TRUE(tank->set("level"_n, " 12.5 "));
  EXPECT_EQ(tank->level(), 12.5);
  // A text that is no number still sets the member, to NaN; only an unknown name makes set()
  // answer false.
  tank->set("level"_n, "junk");
  EXPECT_TRUE(std::isnan(tank->level()));
  tank->set("level"_n, 4);
  EXPECT_EQ(tank->call("doubled"_n, {3}).toInt(), 12);
  // A method read as a value stays bound to its object, so it can be invoked without naming the
  // tank again.
  EXPECT_EQ(tank->get("doubled"_n).as<Function>()->invoke({2}).toInt(), 8);
  tank->set("name"_n, nullptr);
  EXPECT_TRUE(tank->get("name"_n).isNull());
  EXPECT_FALSE(tank->set("colour"_n, 1));
  EXPECT_TRUE(tank->get("colour"_n).isUndefined());
  EXPECT_EQ(Tank::staticClass().qualifiedName(), "plant::Tank");
  EXPECT_EQ(ClassInfo::find("plant.Tank"), &Tank::staticClass());
  EXPECT_EQ(Tank::staticClass().property("next"_n)->type(), "plant::Tank");
}

struct Recorder : Object {
  QStringList heard;
  void first() { heard += "first"; }
  void second(Event& event) { heard += "second " + event.type().text(); }
};

TEST(Event, ListenersRunByPriorityOverTheListAsItStood) {
  auto tank = make<Tank>();
  auto recorder = make<Recorder>();
  Recorder* raw = recorder;
  tank->addEventListener("full"_n, {raw, &Recorder::first});
  // The same receiver and method again do not make a second entry: "first" is heard only once
  // below.
  tank->addEventListener("full"_n, {raw, &Recorder::first});
  tank->addEventListener("full"_n, {raw, &Recorder::second}, false, 10);
  tank->addEventListener("full"_n,
                         Listener(raw,
                                  [&](Event&) {
                                    // Runs first, by its priority of 100. The removal takes effect
                                    // with the next dispatch, as the current one works through the
                                    // list it began with, and the error is logged without stopping
                                    // the others.
                                    tank->removeEventListener("full"_n, {raw, &Recorder::first});
                                    throw Error("broken");
                                  }),
                         false, 100);
  QStringList errors;
  const ErrorLog log(errors);
  tank->dispatch("full"_n);
  EXPECT_EQ(raw->heard, QStringList({"second full", "first"}));
  EXPECT_EQ(errors, QStringList({"Tank: broken"}));
  raw->heard.clear();
  tank->dispatch("full"_n);
  EXPECT_EQ(raw->heard, QStringList({"second full"}));
  recorder = nullptr;
  // All of the listeners had the recorder as their receiver, so they went with it.
  EXPECT_FALSE(tank->hasEventListener("full"_n));
}

TEST(Watch, FollowsAPathThroughReplacedObjectsAndLeavesNothingBehind) {
  const size_t before = Object::liveCount();
  {
    auto first = make<Tank>(), second = make<Tank>(), target = make<Tank>();
    second->setLevel(7);
    QStringList seen;
    Subscription watching = watch(first, "next.level", [&](const Value& value) { seen += value.toText(); });
    Subscription tied = tie(target, "level"_n, first, "next.level");
    first->setNext(second);
    second->setLevel(8);
    // Setting the value it already has is no change and adds nothing to what was seen.
    second->setLevel(8);
    EXPECT_EQ(target->level(), 8);
    first->setNext({});
    // The object has left the path, so its changes are no longer followed.
    second->setLevel(9);
    EXPECT_EQ(seen, QStringList({"undefined", "7", "8", "undefined"}));
    watching.end();
    first->setNext(second);
    EXPECT_EQ(seen.size(), 4);
  }
  // The inner block has released the tanks and both subscriptions by now. A circle between a
  // watcher and what it watches would show here as objects left over.
  EXPECT_EQ(Object::liveCount(), before) << Object::liveReport().toStdString();
}

TEST(Watch, WatchersComeAndGoInsideAChangeAndKeepTheirPlaceAmongListeners) {
  auto tank = make<Tank>();
  QStringList heard;
  const auto note = [&](const char* who) {
    return [&heard, who](const Value& level) { heard += who + level.toText(); };
  };
  Subscription first, second, late;
  first = watch(tank, "level", [&](const Value& level) {
    // Watching begins with a report of the present level, 0, which must not trigger the changes
    // below.
    if (level.toNumber() != 1) return;
    first.end();
    second.end();
    // Begun during the change to 1, it is told that value as its first report and not again when
    // the round goes on.
    late = watch(tank, "level", note("late"));
  });
  second = watch(tank, "level", note("second"));
  const Subscription third = watch(tank, "level", note("third"));
  tank->setLevel(1);
  tank->addEventListener("propertyChange"_n, Listener(nullptr, [&](Event&) { heard += "urgent"; }), false, 1);
  tank->setLevel(2);
  // "second" ends before its turn and never hears 1. The listener with the higher priority goes
  // before the watchers, and "late" comes behind "third", though it was begun from the first
  // watcher.
  EXPECT_EQ(heard.join(' '), "second0 third0 late1 third1 urgent third2 late2");
}

TEST(Watch, TheLastToBeHeardIsTheValueThatStands) {
  auto tank = make<Tank>();
  const Subscription limit = watch(tank, "level", [&](const Value& level) {
    // Setting the level inside the report starts a nested round. It ends there because 100 is not
    // above 100.
    if (level.toNumber() > 100) tank->setLevel(100);
  });
  QStringList heard;
  const Subscription gauge = watch(tank, "level", [&](const Value& level) { heard += level.toText(); });
  tank->setLevel(150);
  // The nested round has already told the gauge 100, so the outer one does not follow up with the
  // outdated 150.
  EXPECT_EQ(heard, QStringList({"0", "100"}));
}

TEST(Object, CastsAnswerForEachClassHoweverOftenTheyAreAsked) {
  struct Vessel {
    virtual ~Vessel() = default;
  };
  struct Boiler : Tank, Vessel {};
  // The other base comes first here, so the object part does not lie at the start and a cast has
  // to adjust the pointer.
  struct Drum : Vessel, Record {};
  const auto boiler = make<Boiler>();
  const auto drum = make<Drum>();
  const std::pair<Value, Vessel*> cases[] = {{boiler, boiler}, {make<Tank>(), nullptr}, {drum, drum}};
  // The second round asks the same again, so an answer that was remembered has to equal the fresh
  // one, including the null for a plain tank.
  for (int round = 0; round < 2; ++round)
    for (const auto& [object, vessel] : cases) {
      EXPECT_EQ(object.as<Vessel>(), vessel);
      EXPECT_EQ(dynamic_cast<Object*>(vessel), vessel ? object.object() : nullptr);
    }
}

TEST(WeakTable, AnEntryGoesWithItsKey) {
  WeakTable<QString> table;
  auto key = make<Tank>();
  table[key] = "one";
  // Null is a key like another, but has no object that could go, so its entry stays.
  table[nullptr] = "none";
  EXPECT_EQ(*table.find(key), "one");
  key = nullptr;
  EXPECT_EQ(table.size(), 1u);
  EXPECT_EQ(*table.find(nullptr), "none");
}

TEST(ObservableList, HearsNothingOfItemsThatHaveLeft) {
  const auto tank = make<Tank>();
  for (const bool byNewSource : {false, true}) {
    const auto list = make<ObservableList>(std::vector<Value>{tank});
    int notices = 0;
    list->addEventListener("collectionChange"_n, Listener(nullptr, [&](Event&) { ++notices; }));
    if (byNewSource)
      list->setSource(nullptr);
    else
      list->removeAll();
    // The tank is shared by both rounds, so the level has to differ, 3 and then 4, to be a change
    // each time. The one notice is that of the removal itself.
    tank->set("level"_n, 3 + byNewSource);
    EXPECT_EQ(notices, 1);
  }
}

TEST(ObservableList, TellsWhatHappensAndShowsAView) {
  auto list = make<ObservableList>(std::vector<Value>{3, 1, 2});
  QStringList told;
  list->addEventListener("collectionChange"_n, Listener(nullptr, [&](Event& event) {
                           auto& change = static_cast<CollectionEvent&>(event);
                           told += QString("%1 %2").arg(change.kindName()).arg(change.position());
                         }));
  auto tank = make<Tank>();
  list->addItem(tank);
  tank->setLevel(5);
  list->removeItemAt(3);
  // No longer in the list, so nothing is told.
  tank->setLevel(6);
  list->setSort({{.name = {}, .descending = true}});
  list->setFilter([](const Value& item) { return item.toNumber() > 1; });
  // Sort and filter only take effect here, which is why the two settings cause a single notice.
  list->refresh();
  EXPECT_EQ(list->toText(), "3,2");
  list->addItem(5);
  // The filter hides it, so the view tells nothing, but the source takes it in. The 5 before it
  // was told at position 0, its place in the sorted view.
  list->addItem(0);
  EXPECT_EQ(list->toText(), "5,3,2");
  EXPECT_EQ(list->source()->toText(), "3,1,2,5,0");
  EXPECT_EQ(told, QStringList({"add 3", "update 3", "remove 3", "refresh -1", "add 0"}));
}

TEST(ObservableList, SortsNumbersThatDifferOnlyInTheirLastDigits) {
  const auto list = make<ObservableList>(
      std::vector<Value>{1767000000002.0, "x", -1e300, 1767000000001.0, 0.5, "1767000000000"});
  list->setSort({{.name = {}, .numeric = true}});
  list->refresh();
  EXPECT_EQ(list->toText(), "-1e+300,0.5,1767000000000,1767000000001,1767000000002,x");
}

TEST(Value, ConvertsAndComparesAsScriptsDo) {
  EXPECT_EQ(Value(5.0).toText(), "5");
  EXPECT_EQ(Value(0.1).toText(), "0.1");
  EXPECT_EQ(Value(1e21).toText(), "1e+21");
  EXPECT_EQ(Value(make<List>(std::vector<Value>{1, nullptr, "a"})).toText(), "1,,a");
  EXPECT_EQ(Value("0x1F").toNumber(), 31);
  EXPECT_EQ(Value("").toNumber(), 0);
  EXPECT_TRUE(std::isnan(Value("12 kW").toNumber()));
  // Whole numbers wrap at 32 bits: 4294967297 is 2 to the power of 32, plus 1.
  EXPECT_EQ(Value(4294967297.0).toInt(), 1);
  EXPECT_TRUE(looselyEqual("5", 5));
  EXPECT_FALSE(strictlyEqual("5", 5));
  EXPECT_TRUE(strictlyEqual(5, 5.0));
  EXPECT_TRUE(looselyEqual(nullptr, Value()));
  EXPECT_FALSE(strictlyEqual(nullptr, Value()));
  EXPECT_FALSE(looselyEqual(nullptr, 0));
  // A null string and an empty one stay distinct here, as the first stands for null.
  EXPECT_FALSE(same(QString(), QString("")));
}

}  // namespace
}  // namespace sarvik
