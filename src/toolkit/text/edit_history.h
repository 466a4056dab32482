#pragma once

#include <QString>
#include <vector>

namespace sarvik {

// What a user changed in a text, to be taken back and done again.
class EditHistory {
 public:
  struct Change {
    int position = 0;
    QString removed;
    QString inserted;
    int anchor = 0;  // the selection before
    int caret = 0;
  };

  void add(Change change);  // characters typed one after the other are one change, word by word
  void endWord() { mayJoin_ = false; }
  void clear();

  bool canUndo() const { return done_ > 0; }
  bool canRedo() const { return done_ < changes_.size(); }
  Change undo() { return changes_[--done_]; }
  Change redo() { return changes_[done_++]; }

 private:
  std::vector<Change> changes_;
  size_t done_ = 0;  // changes before this one are in force, the others taken back
  bool mayJoin_ = false;
};

}  // namespace sarvik
