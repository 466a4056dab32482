/*
 * Works the dialogs for saving, opening and printing by taps on a small stage, with a temporary
 * folder as the disk. beginSaving offers a file and leads the dialog into that folder, after which
 * a test taps rows and buttons and reads the disk to see what was written. The callbacks add to
 * outcomes, which shows how often a dialog reported back and with what result. The printing test
 * has no file dialog and finds its page in the fake files.
 */
#include <QDir>

#include "dashboards/exports/export_test.h"
#include "dialogs/device/device_files.h"
#include "dialogs/device/print_dialog.h"

namespace sarvik {
namespace {

// The dialogs that stand between an export and the device, on a phone.
struct DeviceDialogs : ExportTest {
  void SetUp() override {
    resize({360, 640});
    QDir(disk.path()).mkpath("Reports/2024");
    writeWholeFile(disk.filePath("Reports/old.pdf"), "old");
    writeWholeFile(disk.filePath("Reports/notes.txt"), "notes");
  }

  // The cast to a reference throws if another kind of dialog is on top, so a test can't go on with
  // the wrong one.
  static FileDialog& fileDialog() { return dynamic_cast<FileDialog&>(*PopUps::topmostModal()); }
  void beginOnDisk() {
    fileDialog().showFolder(disk.path());
    frame();
  }
  void beginSaving() {
    // The name has a slash, which no file name can hold, so the dialog offers "Week 1_2.pdf". A
    // null error means success, and an empty one that is not null would count as failed.
    filesByDialogs().save("Week 1/2.pdf", "new", &stage(),
                          [this](const QString& error) { outcomes += error.isNull() ? "saved" : "failed"; });
    beginOnDisk();
  }
  static QStringList rows() {
    QStringList names;
    for (const Value& row : fileDialog().list().items().toArray()) names += labelOf(row, "label");
    return names;
  }
  // The name has to be among rows(), as indexOf gives -1 for others.
  void tapRow(const QString& name) { tap(centerOf(*fileDialog().list().rowAt(int(rows().indexOf(name))))); }
  QByteArray onDisk(const QString& name) const {
    QByteArray bytes;
    readWholeFile(disk.filePath(name), bytes);
    return bytes;
  }

  QTemporaryDir disk;
  QStringList outcomes;
};

TEST_F(DeviceDialogs, AFileIsReplacedOnlyWhenTheUserSaysSo) {
  beginSaving();
  tapRow("Reports");
  // notes.txt is on the disk too, but it is not listed while a PDF is being saved.
  EXPECT_EQ(rows(), QStringList({"2024", "old.pdf"}));
  tapRow("old.pdf");
  answer("Save");
  // Cancel takes back the question alone. The file dialog stays open with the chosen name, so Save
  // can be tapped again.
  answer("Cancel");
  EXPECT_EQ(onDisk("Reports/old.pdf"), "old");
  answer("Save");
  answer("Replace");
  EXPECT_EQ(onDisk("Reports/old.pdf"), "new");
  EXPECT_EQ(outcomes, QStringList("saved"));
}

TEST_F(DeviceDialogs, BothFilesAreKeptWithoutTyping) {
  // The plain name and number 2 are taken, so the new file has to become number 3.
  for (const char* name : {"Week 1_2.pdf", "Week 1_2 (2).pdf"}) writeWholeFile(disk.filePath(name), "old");
  beginSaving();
  answer("Save");
  // The right edge of the button has to lie within the 360 pixels of the screen.
  EXPECT_LE(button("Cancel").localToGlobal({button("Cancel").width(), 0}).x(), 360);
  answer("Keep both");
  EXPECT_EQ(onDisk("Week 1_2.pdf") + onDisk("Week 1_2 (2).pdf") + onDisk("Week 1_2 (3).pdf"), "oldoldnew");
}

TEST_F(DeviceDialogs, ALinkDoesNotLeadTheFileOutOfItsFolder) {
  // The first link leads to an existing file, the second to none. Writing through them would
  // change the one and create the other.
  for (const QString elsewhere : {"Reports/notes.txt", "Reports/none.txt"}) {
    const QByteArray before = onDisk(elsewhere);
    // The link of the round before has to go first, because QFile::link fails if the name exists.
    QFile::remove(disk.filePath("Week 1_2.pdf"));
    ASSERT_TRUE(QFile::link(disk.filePath(elsewhere), disk.filePath("Week 1_2.pdf")));
    beginSaving();
    answer("Save");
    answer("Replace");
    EXPECT_TRUE(dialogText().contains("The file was not saved"));
    EXPECT_EQ(onDisk(elsewhere), before);
    answer("Cancel");
  }
}

TEST_F(DeviceDialogs, ANameStaysInItsFolderAndKeepsItsKind) {
  // Nothing typed keeps the offered name. A leading dot, slashes, colons and question marks become
  // underscores, so "../March" turns into "_._March.pdf" and stays in the folder. "A.PDF" has its
  // ending already, in capitals, and gets no second one.
  for (const auto& [typed, saved] : {std::pair{"", "Week 1_2.pdf"},
                                     {"../March", "_._March.pdf"},
                                     {"A.PDF", "A.PDF"},
                                     {"8:30?", "8_30_.pdf"}}) {
    beginSaving();
    if (*typed) type(typed);  // its name has the keys
    answer("Save");
    EXPECT_EQ(onDisk(saved), "new") << saved;
    wait(8000);  // for the toast to go
  }
}

TEST_F(DeviceDialogs, AFailedSaveIsToldAndCanBeTriedElsewhere) {
  for (const bool triesAgain : {true, false}) {
    QDir(disk.path()).mkpath("Stick");
    beginSaving();
    tapRow("Stick");
    // The folder vanishes while the dialog shows it, so the save into it must fail.
    QDir(disk.path()).rmdir("Stick");
    answer("Save");
    EXPECT_TRUE(dialogText().contains("The file was not saved"));
    if (triesAgain) tap(centerOf(fileDialog().upButton()));
    answer(triesAgain ? "Save" : "Cancel");
    wait(8000);
  }
  // Each dialog reports once, at its end: the failed try in the first round is not counted, as the
  // file was saved one folder up.
  EXPECT_EQ(outcomes, QStringList({"saved", "failed"}));
  EXPECT_EQ(onDisk("Week 1_2.pdf"), "new");
}

TEST_F(DeviceDialogs, AFileIsOpenedFromAnyPlace) {
  // The pattern has a space and capitals, and still has to find notes.txt.
  filesByDialogs().open({{"Texts", "*.csv; *.TXT"}}, &stage(), [this](const Files::Picked& file) {
    outcomes += file.name + ':' + file.bytes + file.error;
  });
  beginOnDisk();
  // The limit of 40 steps ends the loop even if the button stays enabled at the top.
  for (int step = 0; step < 40 && fileDialog().upButton().enabled(); ++step)
    tap(centerOf(fileDialog().upButton()));
  EXPECT_TRUE(rows().contains("Home") && rows().contains("This device"));
  beginOnDisk();
  tapRow("Reports");
  EXPECT_FALSE(button("Open").enabled());
  EXPECT_EQ(rows(), QStringList({"2024", "notes.txt"}));
  tapRow("notes.txt");
  answer("Open");
  EXPECT_EQ(outcomes, QStringList("notes.txt:notes"));
}

TEST_F(DeviceDialogs, WhenThePrinterHasGoneThePageBecomesAFile) {
  // The job is accepted although there is no such printer. That nothing was printed comes out
  // afterwards, as a message over the print dialog.
  make<PrintDialog>(QStringList("No such printer"), [](const std::shared_ptr<PrintJob>& job) {
    QImage page(job->pageSize().toSize(), QImage::Format_RGB32);
    page.fill(Qt::red);
    EXPECT_TRUE(job->addPage(page) && job->send());
  })->show();
  frame();
  answer("Portrait");
  answer("Print");
  EXPECT_EQ(dialogTitle(), "Nothing was printed");
  press(KeyCode::Enter);
  ComboBox& printer = *inDialog<ComboBox>().at(0);
  tap(centerOf(printer));
  wait(500);
  // Row 0 is the lost printer. The row after it makes a file, and the button then says "Save".
  tap(centerOf(*printer.dropDown()->rowAt(1)));
  wait(500);
  answer("Save");
  ASSERT_EQ(files.saved.size(), 1u);
  writeWholeFile(disk.filePath("page.pdf"), files.saved[0].bytes);
  // 595 x 842 points is an upright A4 page.
  EXPECT_TRUE(outputOf("pdfinfo", {disk.filePath("page.pdf")}).contains("595 x 842 pts"));
}

}  // namespace
}  // namespace sarvik
