/*
 * Asks for printer, paper, copies and orientation, and hands the receiver a job to put its pages
 * into. A printer and a PDF file are both served through PrintJob, so the receiver need not tell
 * them apart. Choosing the file changes the controls and makes confirm() build a FileJob, which
 * collects pages and offers the finished document on send().
 */
#include "dialogs/device/print_dialog.h"

#include "connectors/notices.h"
#include "dialogs/exports/base/pdf_save_dialog.h"
#include "live/contracts/while_alive.h"
#include "runtime/settings/settings.h"
#include "toolkit/pdf/pdf_document.h"
#include "toolkit/skinned/kv_skined_combo_box.h"

namespace sarvik {

namespace {

constexpr double paperMargin = 28;  // points

class FileJob : public PrintJob {
 public:
  FileJob(const QString& paper, QPageLayout::Orientation orientation)
      : pdf_(paper, orientation, SarvikSettings::sarvikName) {}

  // The margin is taken off on both sides: 595 by 842 points leave 539 by 786.
  QSizeF pageSize() const override { return pdf_.pageSize() - QSizeF(paperMargin, paperMargin) * 2; }
  bool addPage(const QImage& picture) override {
    pdf_.addPage();
    // The picture is scaled to fill the area within the margins, so one of other proportions than
    // pageSize() is distorted.
    pdf_.painter().drawImage(QRectF(QPointF(paperMargin, paperMargin), pageSize()), picture);
    return true;
  }
  bool send() override {
    offerFile(SarvikSettings::sarvikName + ".pdf", pdf_.finish());
    return true;
  }

 private:
  PdfDocument pdf_;
};

}  // namespace

void PrintDialog::ask(Object* receiver, OnPrintConfirmed confirmed) {
  make<PrintDialog>(printerNames(), whileAlive(receiver, std::move(confirmed)))->show();
}

PrintDialog::PrintDialog(QStringList printers, OnPrintConfirmed confirmed)
    : Dialog("Print"), printers_(std::move(printers)), confirmed_(std::move(confirmed)) {
  setWidth(380);
  // The file stands after the printers; where there are none, it is first and therefore chosen
  // from the start.
  printer_ = addChoice(*this, "Printer", printers_ + QStringList("PDF file"));
  printer_->addEventListener("change"_n, {this, &PrintDialog::printerChosen});
  HBox* row = add(make<HBox>());
  row->setPercentWidth(100);
  row->setClipContent(false);
  row->setStyle("horizontalGap"_n, Design::gap);
  paper_ = addChoice(*row, "Paper", PdfDocument::sizeNames());
  paper_->setText("A4");
  copies_ = addChoice(*row, "Copies", {"1", "2", "3", "4", "5", "10", "20"});
  orientation_ = add(make<PageModes>(PageModes::Offer::Orientations, "Landscape"));
  print_ = addButton("Print", {this, &PrintDialog::confirm});
  addButton("Cancel", {this, &PrintDialog::close});
  // The first choice was made before the listener was added, so the controls are matched to it by
  // hand. copies_ and print_ must exist by now.
  printerChosen();
}

ComboBox* PrintDialog::addChoice(Container& row, const QString& caption, const QStringList& labels) {
  const auto choice = make<KvSkinedComboBox>();
  Design::dressField(*choice);
  choice->setDataProvider(make<ObservableList>(std::vector<Value>(labels.begin(), labels.end())));
  choice->setSelectedIndex(0);
  // addField() puts the field into the dialog itself; for another row it is then moved there.
  Container* field = addField(caption, choice);
  if (&row != this) row.addChild(field);
  return choice;
}

void PrintDialog::printerChosen() {
  // A FileJob takes no number of copies, so the choice is switched off for it.
  copies_->setEnabled(!makesFile());
  print_->setLabel(makesFile() ? "Save" : "Print");
}

void PrintDialog::confirm() {
  // close() comes before the last use of confirmed_, so the dialog must be kept alive until then.
  const Ref<Dialog> kept = this;
  const auto orientation =
      orientation_->chosen() == u"Portrait" ? QPageLayout::Portrait : QPageLayout::Landscape;
  // Adding a number to empty margins sets all four sides, so a printed page gets the same margin
  // as a FileJob.
  const QPageLayout page(PdfDocument::sizeNamed(paper_->text()), orientation, QMarginsF() + paperMargin);
  const std::shared_ptr<PrintJob> job = makesFile()
                                            ? std::make_shared<FileJob>(paper_->text(), orientation)
                                            : makePrintJob(printer_->text(), page, copies_->text().toInt());
  // The dialog stays open, so another printer or the file can still be chosen.
  if (!job) return Notices::instance().alert("The printer is not ready.", "Nothing was printed");
  close();
  confirmed_(job);
}

}  // namespace sarvik
