#pragma once

#include "core/list.h"
#include "core/record.h"

namespace sarvik {

class KvTableColumn;
class KvTableSheet;

// What the formulas of a sheet share while they are computed, left to right, before one event.
class FormulaPass {
 public:
  explicit FormulaPass(const KvTableSheet& sheet);

  // Top to bottom; each cell gets the result as text, or "" where the formula fails.
  void compute(const KvTableColumn& column);

 private:
  void makeNumericRows();

  const KvTableSheet& sheet_;
  Value toNumber_;  // a function of the engine calls it, but does not keep it
  Ref<List> rows_;
  Ref<List> numericRows_;  // made when a formula first needs them
  Ref<Record> context_;
};

}  // namespace sarvik
