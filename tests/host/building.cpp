#include "host/building.h"

#include <QFile>
#include <QLocale>
#include <cmath>
#include <numbers>

namespace sarvik::host {

namespace {

constexpr qint64 countersBegan = 1'577'836'800'000;  // 2020-01-01

double numberOf(const Element& element, const QString& name, double otherwise = 0) {
  const QString text = element.attribute(name);
  return text.isEmpty() ? otherwise : text.toDouble();
}

PointType::Kind kindOf(const QString& name) {
  if (name == "number") return PointType::Kind::Number;
  if (name == "flag") return PointType::Kind::Flag;
  if (name == "choice") return PointType::Kind::Choice;
  return PointType::Kind::Text;
}

// How far a point is through a period of so many minutes, from 0 to 1.
double positionOf(const Node& point, qint64 time, double minutes) {
  const double periods = double(time) / (minutes * 60'000) + point.phase;
  return periods - std::floor(periods);
}

}  // namespace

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
      mean(numberOf(element, "mean")),
      swing(numberOf(element, "swing")),
      minutes(numberOf(element, "minutes")),
      perHour(numberOf(element, "perHour")),
      share(numberOf(element, "share")),
      rhythm(rhythmNamed(element.attribute("rhythm"))),
      season(numberOf(element, "season")),
      spread(numberOf(element, "spread")),
      high(numberOf(element, "high", std::numeric_limits<double>::infinity())),
      needs(element.attribute("needs")),
      faulty(numberOf(element, "faulty")) {
  for (const QString& state : statesText.split(',', Qt::SkipEmptyParts)) {
    const auto colon = state.indexOf(':');
    states.push_back({state.left(colon), colon < 0 ? QByteArray::number(qsizetype(states.size()))
                                                   : state.mid(colon + 1).toLatin1()});
  }
}

QByteArray PointType::valueText(double number) const {
  if (kind == Kind::Number) return QByteArray::number(std::round(number * 1000) / 1000, 'g', 12);
  return states[size_t(number)].value;
}

Building::Building(const QString& file) : root_(std::make_unique<Node>()) {
  QFile source(file);
  if (!source.open(QIODevice::ReadOnly)) qFatal("No building at %s", qPrintable(file));
  const auto building = Element::parse(source.readAll());
  if (!building) qFatal("%s is no markup", qPrintable(file));
  root_->name = building->attribute("name");
  nodes_.insert("/", root_.get());
  build(*root_, *building, {});
  types_.clear();
}

// An element with repeat="floor 1-20" stands for twenty, in whose names and ids "{floor}" is the number.
void Building::build(Node& parent, const Element& element, const Places& places) {
  for (const Element& child : element.children) {
    const QStringList repeat = child.attribute("repeat").split(' ');
    const QStringList range = repeat.value(1, "1-1").split('-');
    for (int i = range[0].toInt(); i <= range[1].toInt(); ++i) {
      Places inner = places;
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
  Node& node = *parent.children.emplace_back(std::make_unique<Node>());
  node.path = parent.path + "/" + filled(element.attribute("id"));
  node.name = filled(element.attribute("name"));
  node.tags = element.attribute("tags");
  node.dashboard = element.attribute("dashboard");
  node.graphic = element.attribute("graphic");
  node.parent = &parent;
  node.phase = qChecksum(node.path.toUtf8()) / 65536.0;
  nodes_.insert(node.path, &node);
  if (element.name == "node") return node;
  auto& type = types_[&element];
  if (!type) type = std::make_shared<const PointType>(element);
  node.point = type;
  return node;
}

const Node* Building::find(QString path) const {
  if (path.startsWith("station:|")) path.remove(0, 9);
  if (path == "slot:") path += '/';
  if (path.startsWith("slot:")) path.remove(0, 5);
  if (path.size() > 1 && path.endsWith('/')) path.chop(1);
  return nodes_.value(path);
}

const Building::Command* Building::commandOf(const Node& point, qint64 time) const {
  const auto found = commands_.constFind(&point);
  return found != commands_.constEnd() && found->since <= time && time < found->until ? &*found : nullptr;
}

bool Building::isStopped(const Node& point, qint64 time) const {
  if (point.point->needs.isEmpty()) return false;
  const Node* flag = nodes_.value(point.parent->path + "/" + point.point->needs);
  return flag && flag->point && number(*flag, time) == 0;
}

double Building::number(const Node& point, qint64 time) const {
  if (const Command* command = commandOf(point, time)) return command->number;
  if (isStopped(point, time)) return 0;
  const PointType& type = *point.point;
  const double size = 1 + type.spread * (2 * point.parent->phase - 1);
  if (type.rhythm) {
    const Pulse pulse = type.rhythm(time, point.phase);
    return size * (type.mean + type.swing * pulse.daily + type.season * pulse.seasonal);
  }
  const double position = type.minutes > 0 ? positionOf(point, time, type.minutes) : 0;
  switch (type.kind) {
    case PointType::Kind::Number:
      return size * (type.mean + type.swing * std::sin(2 * std::numbers::pi * position) +
                     type.perHour * double(time - countersBegan) / 3'600'000);
    case PointType::Kind::Flag:
      return position < type.share;
    case PointType::Kind::Choice:
      return type.minutes > 0 ? std::floor(position * double(type.states.size())) : type.mean;
    case PointType::Kind::Text:
      break;
  }
  return 0;
}

Reading Building::read(const Node& point, qint64 time) const {
  const PointType& type = *point.point;
  const Command* command = commandOf(point, time);
  const bool isFaulty = positionOf(point, time, 120) < type.faulty;
  QString status = command ? command->status : isFaulty ? "fault" : "ok";
  if (type.kind == PointType::Kind::Text) {
    const QString text = command ? command->text : type.text;
    return {text, text, status};
  }
  const double value = number(point, time);
  if (type.kind != PointType::Kind::Number)
    return {type.valueText(value), type.states[size_t(value)].name, status};
  if (status == "ok" && value > type.high) status = "alarm";
  static const QLocale grouping(QLocale::English);
  return {type.valueText(value), grouping.toString(value, 'f', type.precision) + " " + type.unit, status};
}

QStringList Building::actions(const Node& node) {
  return node.point && node.point->isSettable ? QStringList{"Set", "Override", "Auto"} : QStringList();
}

bool Building::invoke(const Node& point, const QString& action, const QString& parameter, qint64 time,
                      qint64 duration) {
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
  } else if (type.kind != PointType::Kind::Text) {
    const QString number = value == "true" ? "1" : value == "false" ? "0" : value;
    const auto state = std::ranges::find_if(type.states, [&](const PointType::State& state) {
      return state.value == number || state.name == value;
    });
    if (state == type.states.end()) return false;
    command.number = double(state - type.states.begin());
  }
  commands_.insert(&point, command);
  return true;
}

}  // namespace sarvik::host
