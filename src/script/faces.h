#pragma once

#include <QJSValue>
#include <QObject>

#include "core/record.h"

class QJSEngine;

namespace sarvik {

// Between our values and those of scripts. An object has one face in scripts, through which its registered
// members are read and written. A plain object or array that a script hands over becomes a record or list,
// and is the face of that one from then on.
class Faces : public QObject {
  Q_OBJECT

 public:
  explicit Faces(QJSEngine& engine);
  ~Faces() override;

  QJSValue toScript(const Value& value);
  Value fromScript(const QJSValue& value);
  void remember(const QJSValue& face, const Value& value);  // `face` stands for the value

  QJSValue toScript(const std::vector<Value>& items);
  void update();  // scripts have run: records and lists that they made follow what these hold now

  const QJSValue& prelude() const { return prelude_; }

  std::function<void(Object& holder, Name member)> wroteObject;  // of the present run

  // Objects that scripts have seen are kept until the outermost visit ends. What a function that is left
  // behind refers to is reached by it for as long as others keep it.
  class Visit {
   public:
    explicit Visit(Faces& faces) : faces_(faces) { ++faces.visits_; }
    ~Visit() {
      if (--faces_.visits_ == 0) faces_.leave();
    }
    Visit(const Visit&) = delete;

   private:
    Faces& faces_;
  };

  // What the faces call.
  Q_INVOKABLE bool has(double id, const QString& name);
  Q_INVOKABLE QJSValue get(double id, const QString& name);
  Q_INVOKABLE void set(double id, const QString& name, const QJSValue& value);
  Q_INVOKABLE void remove(double id, const QString& name);
  Q_INVOKABLE QJSValue keys(double id);
  Q_INVOKABLE QJSValue items(double id);
  Q_INVOKABLE void replace(double id, const QJSValue& items);
  Q_INVOKABLE QString text(double id);
  Q_INVOKABLE QJSValue primitive(double id);
  Q_INVOKABLE QJSValue call(double id, const QJSValue& arguments);

 private:
  struct Made;
  struct Known;
  struct Acquaintance;
  class ScriptFunction;

  Known* find(double id);
  Value valueOf(double id);
  double learn(const Value& value);
  QJSValue makeFace(const Value& value);
  Value adopt(const QJSValue& value);
  void update(const Known& known);
  std::vector<Value> readItems(const QJSValue& array);
  MemberMap readMembers(const QJSValue& object);
  void leave();
  template <class Work>
  auto guarded(Work&& work) -> decltype(work());

  QJSEngine& engine_;
  QJSValue prelude_, remember_, idOf_, objectFace_, listFace_, functionFace_;  // the scripts' side
  std::shared_ptr<Acquaintance> present_;
  std::vector<std::weak_ptr<Acquaintance>> past_;  // held by functions that were left behind
  int visits_ = 0;
  int nesting_ = 0;
  uint64_t moment_ = 0;  // goes on whenever scripts may have changed what they made
};

}  // namespace sarvik
