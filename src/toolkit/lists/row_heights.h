#pragma once

#include <map>

namespace sarvik {

// Where the rows of a list are. A row that was never measured counts with the usual height.
class RowHeights {
 public:
  void setUsual(double height) { usual_ = height; }
  void forget() { measured_.clear(); }
  void set(int index, double height) { measured_[index] = height; }
  void shift(int index, int count);  // rows came in there, or left when the count is negative

  double heightOf(int index) const;
  double topOf(int index) const;
  int indexAt(double y) const;  // as if there were rows without end

 private:
  double usual_ = 1;
  std::map<int, double> measured_;
};

}  // namespace sarvik
