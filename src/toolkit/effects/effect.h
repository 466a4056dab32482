#pragma once

#include "toolkit/component.h"

namespace sarvik {

// Moves members of its targets over some time. It can be played again and again, by code or by a trigger: the
// styles "showEffect", "hideEffect" and "creationCompleteEffect" of a component hold an effect or the name of
// its class.
class Effect : public Object {
  KV_OBJECT(Effect)
  KV_MEMBER(double, duration, setDuration, 500)
  KV_MEMBER(QString, easing, setEasing, "default")

 public:
  Node* target() const;
  void setTarget(Node* target);
  Ref<List> targets() const;
  void setTargets(const Ref<List>& targets);

  void play();  // from the start
  void pause();
  void resume();
  void stop();  // leaves the targets where they stand
  bool isPlaying() const;

  // For a component that was shown or hidden. A hidden one is seen until the effect ends, and in the end the
  // component has the values that it had before.
  static void componentShown(Component& component, bool shown);
  static void componentCreated(Component& component);
  static void endTriggered(Component& component);
  static void endAllTriggered();
  // For one that is being moved or resized; see glide.h. What an effect does to it sets off no other.
  static Ref<Effect> inStyle(const Component& component, Name style);
  bool changesMembersOf(const Node& target) const { return !changesOf(target, Trigger::Show).empty(); }
  void playAfterChange(Component& component);

  // What a target wears while the effect plays on it: a filter, a mask. Its destructor takes it off.
  class Look {
   public:
    virtual ~Look() = default;
    virtual void show(double way) = 0;  // eased: 0 to 1, and beyond where the easing overshoots
  };

 protected:
  enum class Trigger : uint8_t { None, Show, Hide };
  struct Change {
    Name member;
    double from;
    double to;
    bool isStyle = false;
  };
  // One effect may serve several components. Pages that share theirs call it for the page that leaves, then
  // for the one that comes.
  virtual void playFor(Component& component, Trigger trigger);
  virtual std::vector<Change> changesOf(const Node& /*target*/, Trigger) const { return {}; }
  virtual std::unique_ptr<Look> lookOf(Node& /*target*/, Trigger) const { return nullptr; }
  void rewind();  // one that is playing goes back to its start, without events

  // From where to where a member goes when any two of `from`, `to` and `by` may be unset; none when all are.
  static void addChange(std::vector<Change>& changes, Name member, double present, double from, double to,
                        double by);
  static double given(double value, double otherwise) { return std::isnan(value) ? otherwise : value; }

 private:
  struct Track {
    WeakRef<Node> target;
    Change change;
    Value before;
    void write(const Value& value) const;
  };
  void start();
  void run();
  void apply(double part);
  void end();
  void endTrigger();

  std::vector<WeakRef<Node>> targets_;
  std::vector<Track> tracks_;
  std::vector<std::shared_ptr<Look>> looks_;
  double progress_ = 0;  // of the time, 0 to 1
  Trigger trigger_ = Trigger::None;
};

}  // namespace sarvik
