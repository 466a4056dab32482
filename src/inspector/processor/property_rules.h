#pragma once

#include <functional>
#include <map>
#include <optional>

#include "core/object.h"

// Some names and some targets mean more to the property processor than a plain write or read. The processor
// knows the order of these rules; each rule stands in a source file beside the classes that it is about:
//
//   static const auto titleOfPanel = commitRule<ClosablePanel>(
//       CommitStep::PanelTitle, {"title"},
//       [](ClosablePanel& panel, const Edit& edit) { panel.changeTitle(edit.value.toText(), true); });

namespace sarvik {

class ISarvikComponentContainer;
class Node;

// In the order in which they are tried.
enum class CommitStep {
  ValueDefinition,
  CartesianSeriesName,
  CartesianValueName,
  RadarSeriesName,
  RadarValueName,
  DeleteSkysparkQuery,
  DeleteSalesforceQuery,
  QueryParent,
  ValueNodeOrd,
  PanelTitle,
  IndicatorCharHeight,
  ReplaceChart,
  ValueListHeaders,
  HistoryTableHeaders,
  HeaderColorSlot,
  FillSlot,
  DeleteSeries,
  DeleteTableSeries,
  ReorderSeries,
  RemoveUnusedAxes,
  StackingOrder,
  DeleteGridProvider,
  DeleteCollectionProvider,
  DeleteValue,
  AlertColors,
  AlertValues,
  CircularForm,
  AxisAutoAdjust,
  Gradient,
  GridLinesDirection,
  PercentSize,
  DefaultColumnValue
};

enum class ReadStep {
  CartesianSeriesName,
  SeriesFill,
  ColumnFill,
  ValueNodeOrd,
  QueryParent,
  IndicatorCharHeight,
  ReplaceChart,
  HeaderColorSlot,
  NeedleFill,
  FillSlot,
  AlertColors,
  AlertValues,
  CircularForm,
  DefaultColumnValue,
  Gradient,
  StackingOrder,
  PercentSize,
  QueryTrigger
};

// One commit or read.
struct Edit {
  Object& target;
  Name property;
  Value value;  // undefined for a read

  ISarvikComponentContainer* container() const;  // the target's wrapper, or none
  Node* widget() const;                          // the widget in it
  int slot(int place) const;                     // the whole number after that underscore of the name; or -1
};

// The properties that a rule is about: these names, all that start so, or, with neither, all.
struct PropertyMatch {
  PropertyMatch(std::initializer_list<Name> names = {}) : names(names) {}
  bool matches(Name property) const;

  std::vector<Name> names;
  QString prefix;
};
PropertyMatch startingWith(const char* prefix);

// What a commit rule may return; one that returns nothing ends the commit. To refuse the value, it throws
// Refusal; other errors reach the caller.
enum class Then { End, GoOn };
struct Refusal {
  QString text;
};

template <class Step, class Result>
class RuleTable {
 public:
  using Rule = std::function<Result(const Edit&)>;

  static bool enter(Step step, PropertyMatch match, Rule rule) {
    rules().emplace(step, std::pair(std::move(match), std::move(rule)));
    return true;
  }

  // The answer of the first rule that has one.
  static Result apply(const Edit& edit) {
    for (const auto& [step, rule] : rules())
      if (rule.first.matches(edit.property))
        if (Result result = rule.second(edit)) return result;
    return {};
  }

 private:
  static auto& rules() {
    static std::multimap<Step, std::pair<PropertyMatch, Rule>> rules;
    return rules;
  }
};
using CommitRules = RuleTable<CommitStep, bool>;  // true: the commit has ended
using ReadRules = RuleTable<ReadStep, std::optional<Value>>;

// `work` takes the target as a Target, which may be a contract, and the edit.
template <class Target, class Work>
bool commitRule(CommitStep step, PropertyMatch match, Work work) {
  return CommitRules::enter(step, std::move(match), [work](const Edit& edit) {
    auto* target = dynamic_cast<Target*>(&edit.target);
    if (!target) return false;
    if constexpr (std::is_void_v<std::invoke_result_t<Work, Target&, const Edit&>>) {
      work(*target, edit);
      return true;
    } else {
      return work(*target, edit) == Then::End;
    }
  });
}

// `read` returns a Value, or an optional one: without it the later rules are tried.
template <class Target, class Read>
bool readRule(ReadStep step, PropertyMatch match, Read read) {
  return ReadRules::enter(step, std::move(match), [read](const Edit& edit) -> std::optional<Value> {
    auto* target = dynamic_cast<Target*>(&edit.target);
    if (!target) return {};
    return read(*target, edit);
  });
}

// What reading a fill gives: a record of the fill as `value` and the presets beside it as `fills`.
Value fillValue(const Value& fill, const Value& presets);

}  // namespace sarvik
