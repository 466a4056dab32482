/*
 * Computes the formula columns of a sheet and writes the results into its rows. One context serves
 * all columns, so what one formula assigns is there for the next. Rows whose cells are numbers are
 * built at the first need and from then on kept in step with the real ones, position by position.
 */
#include "sheets/model/formula_pass.h"

#include <QRegularExpression>

#include "runtime/objects/members.h"
#include "runtime/texts/script_functions.h"
#include "runtime/texts/type_util.h"
#include "sheets/model/table_sheet.h"

namespace sarvik {

namespace {

// Plain numbers are read inside the engine: a call out of it costs more than a whole formula.
Value quickToNumber(const Value& general) {
  // "12" passes, as both conversions give 12; "12px" gives 12 and NaN and goes to the general
  // function, as does every call with `absolute`. The outer function binds the general one, so the
  // result doesn't look it up by name.
  static const QString text = QStringLiteral(R"js(
      return (function(general) {
        return function(cell, absolute) {
          var number = parseFloat(cell);
          return !absolute && isFinite(number) && number === +cell ? number : general(cell, absolute);
        };
      })(toNumber);)js");
  return Script(text).run(*Record::of({{"toNumber"_n, general}}));
}

}  // namespace

FormulaPass::FormulaPass(const KvTableSheet& sheet)
    : sheet_(sheet),
      toNumber_(scriptFunction("toNumber"_n)),
      rows_(make<List>(sheet.rows()->toArray())),
      context_(Record::of({{"rows"_n, rows_}})) {
  for (Name name : {"string2Date"_n, "formatDate"_n}) context_->set(name, scriptFunction(name));
  context_->set("toNumber"_n, quickToNumber(toNumber_));
}

// Only of the columns that a formula can reach.
void FormulaPass::makeNumericRows() {
  QString scripts;
  for (const Ref<KvTableColumn>& column : sheet_.computedColumns()) scripts += column->script() + u'\n';
  static const QRegularExpression wholeRows(QStringLiteral(R"(numericRows|this|eval|arguments|\\u)"));
  std::vector<Name> names = sheet_.columnNames();
  // A plain search in the text may keep a column too many, but never drops one that is named.
  // Where names may be computed or escaped, all columns stay.
  if (!scripts.contains(wholeRows))
    std::erase_if(names, [&](Name name) { return !scripts.contains(name.text()); });
  numericRows_ = make<List>();
  for (const Value& row : *rows_) {
    const auto numbers = make<Record>();
    for (Name name : names) {
      const Value cell = fieldOf(row.object(), name);
      numbers->set(name, cell.isNumber() ? cell : SarvikTypeUtil::string2Number_0(fromValue<QString>(cell)));
    }
    numericRows_->add(numbers);
  }
  context_->set("numericRows"_n, numericRows_);
}

void FormulaPass::compute(const KvTableColumn& column) {
  if (!numericRows_ && (column.useNumericFormula() || column.script().contains(u"numericRows")))
    makeNumericRows();
  const Name name = column.name();
  const List& selves = column.useNumericFormula() ? *numericRows_ : *rows_;
  // A formula that mentions `rows` or `numericRows` isn't run in bulk, since these are objects of
  // the context. Each result is thus stored before the next run, which can read the rows above it.
  column.program().runForEach(selves, *context_, [&](size_t position, const Value& result) {
    const QString text = result.isNone() ? QStringLiteral("") : result.toText();
    if (Object* row = (*rows_)[position].object()) row->set(name, text);
    // Without this, columns computed later would read the number from before this pass.
    if (numericRows_) (*numericRows_)[position].object()->set(name, SarvikTypeUtil::string2Number_0(text));
  });
}

}  // namespace sarvik
