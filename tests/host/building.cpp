/*
 * Builds a tree of nodes from a markup file and works out what its points show at a given time.
 * Parents own their children, while the path index, the commands and the counts refer to nodes by
 * plain pointers, so the tree must not change after construction. A value comes from the command
 * in force, else from the point's law, else from its fixed value. invoke checks that an action is
 * allowed, and set stores it as the one command of that point.
 */
#include "host/building.h"

#include <QFile>
#include <QLocale>
#include <cmath>

namespace sarvik::host {

namespace {

constexpr qint64 countersBegan = 1'672'531'200'000;  // 2023-01-01
constexpr double settlingTime = 3 * 60'000;

double numberOf(const Element& element, const QString& name, double otherwise = 0) {
  const QString text = element.attribute(name);
  // An attribute that is there but is no number gives 0, not the default.
  return text.isEmpty() ? otherwise : text.toDouble();
}

PointType::Kind kindOf(const QString& name) {
  if (name == "number") return PointType::Kind::Number;
  if (name == "flag") return PointType::Kind::Flag;
  if (name == "choice") return PointType::Kind::Choice;
  return PointType::Kind::Text;
}

bool isFaulty(const Node& point, qint64 time) {
  // The seed shifts the two-hour periods, so that points do not all fail together. With faulty 0.1
  // a point is in fault for the first 12 minutes of its period, with 0 never.
  const double periods = double(time) / 7'200'000 + point.seed;
  return periods - std::floor(periods) < point.point->faulty;
}

}  // namespace

// Without "high" the limit is infinite, so the point never goes into alarm by its value.
PointType::PointType(const Element& element)
    : kind(kindOf(element.name)),
      unit(element.attribute("unit")),
      unitName(element.attribute("unitName")),
      precision(int(numberOf(element, "precision", 1))),
      statesText(element.attribute("states")),
      text(element.attribute("text")),
      hasHistory(element.attribute("history") == "true"),
      isSettable(element.attribute("settable") == "true"),
      cacheSeconds(int(numberOf(element, "cache"))),
      law(lawNamed(element.attribute("law"))),
      value(numberOf(element, "value")),
      high(numberOf(element, "high", std::numeric_limits<double>::infinity())),
      faulty(numberOf(element, "faulty")) {
  for (const QString& state : statesText.split(',', Qt::SkipEmptyParts)) {
    // A state without a colon gets its position as value: "Off,On" gives 0 and 1, "Off:0,Auto:5"
    // gives 0 and 5.
    const auto colon = state.indexOf(':');
    states.push_back({state.left(colon), colon < 0 ? QByteArray::number(qsizetype(states.size()))
                                                   : state.mid(colon + 1).toLatin1()});
  }
}

QByteArray PointType::valueText(double number) const {
  // Rounds to three decimals, so 21.50049 is written 21.5.
  if (kind == Kind::Number) return QByteArray::number(std::round(number * 1000) / 1000, 'g', 12);
  // Here the number is a position in states and must lie within it.
  return states[size_t(number)].value;
}

Building::Building(const QString& file) : root_(std::make_unique<Node>()) {
  QFile source(file);
  if (!source.open(QIODevice::ReadOnly)) qFatal("No building at %s", qPrintable(file));
  const auto building = Element::parse(source.readAll());
  if (!building) qFatal("%s is no markup", qPrintable(file));
  root_->name = building->attribute("name");
  // The root's own path is empty, so that children get "/AHU1" and not "//AHU1"; it is looked up
  // as "/".
  nodes_.insert("/", root_.get());
  build(*root_, *building, {});
  // The keys are addresses of elements that go away with this constructor. The nodes share
  // ownership of the types, which therefore stay.
  types_.clear();
}

// An element with repeat="floor 1-20" stands for twenty, in whose names and ids "{floor}" is the number.
void Building::build(Node& parent, const Element& element, const Places& places) {
  for (const Element& child : element.children) {
    const QStringList repeat = child.attribute("repeat").split(' ');
    // Without "repeat" the range is 1-1, and the element is added once.
    const QStringList range = repeat.value(1, "1-1").split('-');
    for (int i = range[0].toInt(); i <= range[1].toInt(); ++i) {
      Places inner = places;
      // Padded to the width of the last number: "floor 1-20" starts with 01. Places of outer
      // repeats are kept, so nested elements can use them too.
      inner.emplace_back("{" + repeat[0] + "}", QString::number(i).rightJustified(range[1].size(), '0'));
      Node& node = add(parent, child, inner);
      if (!node.point) build(node, child, inner);
    }
  }
}

Node& Building::add(Node& parent, const Element& element, const Places& places) {
  auto filled = [&](QString text) {
    if (text.contains('{'))
      for (const auto& [name, value] : places) text.replace(name, value);
    return text;
  };
  // Each node is allocated on its own, so pointers to it stay good while the list of children
  // grows.
  Node& node = *parent.children.emplace_back(std::make_unique<Node>());
  node.path = parent.path + "/" + filled(element.attribute("id"));
  node.name = filled(element.attribute("name"));
  node.tags = element.attribute("tags");
  node.dashboard = element.attribute("dashboard");
  node.graphic = element.attribute("graphic");
  node.parent = &parent;
  // Made from the path alone, so a point keeps its seed from run to run but gets another when its
  // path changes.
  node.seed = quint16(qChecksum(node.path.toUtf8()) * 40503u) / 65536.0;
  nodes_.insert(node.path, &node);
  if (element.name == "node") return node;
  // Copies from one repeated element share a single type.
  auto& type = types_[&element];
  if (!type) type = std::make_shared<const PointType>(element);
  node.point = type;
  return node;
}

const Node* Building::find(QString path) const {
  // The order matters: "station:|slot:/AHU1/" loses its prefixes from the front, then the last
  // slash, and ends as "/AHU1". A lone "/" is kept, as it is the root's key.
  if (path.startsWith("station:|")) path.remove(0, 9);
  if (path == "slot:") path += '/';
  if (path.startsWith("slot:")) path.remove(0, 5);
  if (path.size() > 1 && path.endsWith('/')) path.chop(1);
  return nodes_.value(path);
}

const Building::Command* Building::commandOf(const Node& point, qint64 time) const {
  const auto found = commands_.constFind(&point);
  // A command holds from since up to but not including until. Only the latest is kept, so times
  // before it read as if nothing had been commanded.
  return found != commands_.constEnd() && found->since <= time && time < found->until ? &*found : nullptr;
}

double Building::number(const Node& point, qint64 time) const {
  if (const Command* command = commandOf(point, time)) return command->number;
  const PointType& type = *point.point;
  return type.law ? type.law({*this, point, time}) : type.value;
}

double Building::effect(const Node& point, qint64 time) const {
  const Command* command = commandOf(point, time);
  // Flags and choices take effect at once; only commanded numbers settle.
  if (!command || point.point->kind != PointType::Kind::Number) return number(point, time);
  return std::lerp(command->effectBefore, command->number,
                   ramp(double(time - command->since), 0, settlingTime));
}

double Building::counted(const Node& meter, Law perHour, qint64 time) const {
  constexpr qint64 step = 3'600'000;
  const qint64 age = std::max<qint64>(time - countersBegan, 0);
  const auto hours = size_t(age / step);
  // The counts are kept by meter alone, so a meter must be passed the same law each time. Hours
  // already counted stay as they are, whatever is commanded later.
  std::vector<double>& counts = counts_[&meter];
  if (counts.empty()) counts.push_back(0);
  // counts[i] is the total after i hours, each hour adding the rate at its middle. At 2.5 hours
  // this fills up to counts[3], and the result lies halfway between counts[2] and counts[3]. Times
  // before the start give 0.
  while (counts.size() < hours + 2) {
    const qint64 middle = countersBegan + qint64(counts.size()) * step - step / 2;
    counts.push_back(counts.back() + perHour({*this, meter, middle}));
  }
  return std::lerp(counts[hours], counts[hours + 1], double(age % step) / step);
}

Reading Building::read(const Node& point, qint64 time) const {
  const PointType& type = *point.point;
  const Command* command = commandOf(point, time);
  // The command's status comes first, so a commanded point does not show a fault.
  QString status = command ? command->status : isFaulty(point, time) ? "fault" : "ok";
  if (type.kind == PointType::Kind::Text) {
    const QString text = command ? command->text : type.text;
    return {text, text, status};
  }
  const double value = number(point, time);
  if (type.kind != PointType::Kind::Number)
    return {type.valueText(value), type.states[size_t(value)].name, status};
  // Only "ok" turns into "alarm": an overridden or faulty point keeps its status, while a value
  // from "Set" can alarm.
  if (status == "ok" && value > type.high) status = "alarm";
  static const QLocale grouping(QLocale::English);
  // With precision 1 and unit kW, 1234.56 is formatted as "1,234.6 kW" on any machine, while the
  // value stays 1234.56.
  return {type.valueText(value), (grouping.toString(value, 'f', type.precision) + " " + type.unit).trimmed(),
          status};
}

QStringList Building::actions(const Node& node) {
  return node.point && node.point->isSettable ? QStringList{"Set", "Override", "Auto"} : QStringList();
}

bool Building::invoke(const Node& point, const QString& action, const QString& parameter, qint64 time,
                      qint64 duration) {
  // Turns away folders and points that are not settable, so the lines below can rely on a type.
  // What is left after "Set" and "Auto" is "Override".
  if (!actions(point).contains(action)) return false;
  if (action == "Set") return set(point, parameter, time);
  if (action == "Auto") {
    commands_.remove(&point);
    return true;
  }
  if (duration > 0) return set(point, parameter, time, "overridden", time + duration);
  return set(point, parameter, time, "overridden");
}

bool Building::set(const Node& point, const QString& value, qint64 time, const QString& status,
                   qint64 until) {
  const PointType& type = *point.point;
  Command command{.text = value, .status = status, .since = time, .until = until};
  if (type.kind == PointType::Kind::Number) {
    bool isNumber = false;
    command.number = value.toDouble(&isNumber);
    if (!isNumber || !std::isfinite(command.number)) return false;
    // Has to be read before the new command replaces the old one. A change made while the last one
    // settles then goes on from where that had got to.
    command.effectBefore = effect(point, time);
  } else if (type.kind != PointType::Kind::Text) {
    // With states "Off,On", the inputs "true", "1" and "On" all choose the second.
    const QString number = value == "true" ? "1" : value == "false" ? "0" : value;
    const auto state = std::ranges::find_if(type.states, [&](const PointType::State& state) {
      return state.value == number || state.name == value;
    });
    if (state == type.states.end()) return false;
    // Stores the position, not the state's value: "5" in "Off:0,Auto:5" becomes 1.
    command.number = double(state - type.states.begin());
  }
  commands_.insert(&point, command);
  return true;
}

}  // namespace sarvik::host
