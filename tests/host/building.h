#pragma once

#include <QHash>
#include <QStringList>
#include <limits>
#include <memory>
#include <vector>

#include "host/laws.h"
#include "host/markup.h"

namespace sarvik::host {

// What a point measures or does. Its value follows from the time and from commands alone, so that tests can
// know it and its history agrees with it.
struct PointType {
  enum class Kind : uint8_t { Number, Flag, Choice, Text };
  struct State {
    QString name;
    QByteArray value;  // a number
  };

  explicit PointType(const Element& element);
  QByteArray valueText(double number) const;

  Kind kind;
  QString unit;
  QString unitName;
  int precision;
  QString statesText;         // as clients read it: "Off,On", "Off:0,Cooling:1"
  std::vector<State> states;  // of a flag: the false one first
  QString text;
  bool hasHistory;
  bool isSettable;
  int cacheSeconds;  // how long clients may keep a value

  Law law;        // none for a point that stands still
  double value;   // at which it then stands; of a flag or a choice, the position of its state
  double high;    // a number above it is an alarm
  double faulty;  // the share of every two hours that it is in fault
};

struct Node {
  QString path;  // "/AHU1/SupplyTemp"
  QString name;
  QString tags;
  QString dashboard;  // file of the view "Overview" that a station attaches to it
  QString graphic;    // likewise, of the view "Graphic"
  Node* parent = nullptr;
  std::vector<std::unique_ptr<Node>> children;
  std::shared_ptr<const PointType> point;  // none for a folder
  double seed = 0;                         // from 0 to 1: tells it from its like

  QString id() const { return path.mid(path.lastIndexOf('/') + 1); }
};

struct Reading {
  QString value;
  QString formatted;
  QString status;
};

// The nodes and points of the sample building, and what operators commanded. Times are milliseconds since
// 1970.
class Building {
 public:
  explicit Building(const QString& file);

  const Node& root() const { return *root_; }
  const Node* find(QString path) const;  // with or without "slot:", "station:|" and a last "/"

  Reading read(const Node& point, qint64 time) const;
  double number(const Node& point, qint64 time) const;  // of a choice: the position of its state
  // The same as other points feel it: a commanded number takes some minutes to have its whole effect.
  double effect(const Node& point, qint64 time) const;
  // What a meter shows that has counted so much an hour since it was installed.
  double counted(const Node& meter, Law perHour, qint64 time) const;

  static QStringList actions(const Node& node);
  // "Set" changes the value for good, "Override" for a while (0: until "Auto"). False when that can't be.
  bool invoke(const Node& point, const QString& action, const QString& parameter, qint64 time,
              qint64 duration = 0);
  bool set(const Node& point, const QString& value, qint64 time, const QString& status = "ok",
           qint64 until = std::numeric_limits<qint64>::max());

 private:
  struct Command {
    QString text;
    QString status;
    qint64 since;
    qint64 until;
    double number = 0;
    double effectBefore = 0;
  };
  using Places = std::vector<std::pair<QString, QString>>;  // "{floor}" and what stands for it

  void build(Node& parent, const Element& element, const Places& places);
  Node& add(Node& parent, const Element& element, const Places& places);
  const Command* commandOf(const Node& point, qint64 time) const;

  std::unique_ptr<Node> root_;
  QHash<QString, const Node*> nodes_;
  QHash<const Element*, std::shared_ptr<const PointType>> types_;  // while it is built
  QHash<const Node*, Command> commands_;
  mutable QHash<const Node*, std::vector<double>> counts_;  // of meters, at each full hour
};

}  // namespace sarvik::host
