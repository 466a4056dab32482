/*
 * Turns raw fuzz bytes into something the program has to digest, and drives it through its normal
 * work. Both document targets end in one routine that loads markup, paints it, taps, types, drags
 * and resizes, then saves, clears and loads the saved form. The picture target only decodes and
 * draws, while the text target sends the same bytes through a text control, a Zinc grid and a CSV
 * sheet. Broken expectations leave as a thrown Error.
 */
#include "fuzz/targets.h"

#include <cstdio>

#include "fuzz/closed_rig.h"
#include "fuzz/generated_document.h"
#include "sheets/queries/sheet_csv.h"
#include "sheets/services/zinc_table.h"
#include "toolkit/controls/text/text.h"
#include "toolkit/images/image_data.h"

namespace sarvik::fuzz {

namespace {

// A fuzzer whose documents are mostly refused tries little: tools/fuzz counts these lines.
void noteRefusal(const QString& reason) {
  // Static, so the environment is read on the first refusal and a later change has no effect.
  static const bool isWanted = qEnvironmentVariableIsSet("SARVIK_FUZZ");
  if (isWanted) std::fprintf(stderr, "Refused: %s\n", qUtf8Printable(reason.simplified().left(200)));
}

void useDocument(ClosedRig& rig, const QString& markup) {
  trace(markup);
  rig.dashboard = markup;
  rig.stage().setMxml(markup);
  rig.wait(300);
  if (const QString error = rig.stage().renderError(); !error.isNull()) noteRefusal(error);
  rig.picture();
  for (const QPointF at : {QPointF(30, 12), {80, 70}, {200, 150}, {300, 240}}) {
    rig.tap(at);
    rig.type("5\n");
  }
  rig.drag({140, 60}, {20, 100});
  rig.resize({240, 320});
  QString written;
  guard(nullptr, [&] { written = rig.save(); });
  // This has to come before the saved markup is loaded, since that fills the stage with new
  // objects.
  if (const QStringList survivors = rig.clear(); !survivors.isEmpty())
    throw Error("Objects outlive their document: " + survivors.join(", "));

  rig.stage().setMxml(written);
  rig.picture();
}

void tryZinc(const QString& text) {
  // Parsed twice, so that the rows walked below are not those the table was built on.
  const SGrid grid("host", text), again("host", text);
  const ZincTable table(grid, {"dis", true});
  for (const Ref<SRecord>& row : again.rows)
    for (const auto& [name, cell] : row->cells())
      trace(cell->value().toText() + cell->disp() + cell->toZinc());
}

void tryCsv(const QString& text) {
  const auto sheet = make<KvTableSheet>();
  fillFromCsv(*sheet, text);
  if (sheet->columns()->length() == 1) return;
  const QString written = encodeCSV(*sheet);
  // The first written form is the reference, not the input, whose quoting or line ends may differ.
  // Reading that form and writing it again must give the same text.
  fillFromCsv(*sheet, written);
  if (encodeCSV(*sheet) != written) throw Error("A file changes by being read and saved");
}

}  // namespace

const std::map<QString, Target>& targets() {
  static const std::map<QString, Target> all{{"documents", tryGeneratedDocument},
                                             {"markup", tryMarkup},
                                             {"members", tryMembers},
                                             {"pictures", tryPicture},
                                             {"replies", tryReplies},
                                             {"texts", tryText}};
  return all;
}

QString corpusFolder() {
  return QStringLiteral(SARVIK_CORPUS);
}

void tryGeneratedDocument(const QByteArray& input) {
  ClosedRig rig;
  Choices choices(input);
  useDocument(rig, generateDocument(choices));
}

void tryMarkup(const QByteArray& input) {
  ClosedRig rig;
  useDocument(rig, QString::fromUtf8(input));
}

void tryPicture(const QByteArray& input) {
  // A null picture means the bytes were refused, and nothing more is tried.
  if (const Ref<ImageData> picture = ImageData::decode(input)) picture->image(0, {64, 64});
}

void tryText(const QByteArray& input) {
  ClosedRig rig;
  Text* text = rig.stage().add(make<Text>());
  text->setWidth(200);
  text->setHtmlText(QString::fromUtf8(input));
  rig.picture();
  tryZinc(QString::fromUtf8(input));
  tryCsv(QString::fromUtf8(input));
}

void trace(const QString& text) {
  static const bool isWanted = qEnvironmentVariableIsSet("SARVIK_FUZZ_PRINT");
  if (!isWanted) return;
  std::puts(qUtf8Printable(text));
  std::fflush(stdout);
}

}  // namespace sarvik::fuzz
