/*
 * Serves as the base for tests that export something and read the result with outside programs.
 * Its helpers look into the topmost modal dialog, find texts and buttons there and tap them.
 * saveFile waits until a file is offered, accepts it and copies what the fake files received into
 * a temporary folder, and outputOf then runs a program on that copy.
 */
#pragma once

#include <QFile>
#include <QProcess>
#include <QScopedValueRollback>
#include <QTemporaryDir>

#include "dashboards/dashboard_test.h"
#include "dialogs/exports/base/pdf_save_dialog.h"
#include "platform/fake_files.h"
#include "rig/export_documents.h"
#include "runtime/settings/settings.h"
#include "toolkit/input/input_events.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

// Exports by finger, and other people's programs to read what they make.
class ExportTest : public DashboardTest {
 protected:
  // An open dialog at the end fails the test, so a test has to answer each one it causes.
  void TearDown() override {
    EXPECT_EQ(dialogTitle(), "") << "the application stays locked";
    DashboardTest::TearDown();
  }

  static QString dialogTitle() {
    const auto* dialog = dynamic_cast<Panel*>(PopUps::topmostModal());
    return dialog ? dialog->title() : "";
  }

  // Goes through the node itself and then, depth first, the content and what lies above it. The
  // default argument is evaluated at each call, so it is the dialog on top at that time; without a
  // dialog the result is empty.
  template <class T>
  static std::vector<T*> inDialog(Node* node = PopUps::topmostModal()) {
    std::vector<T*> found;
    if (!node) return found;
    if (auto* one = dynamic_cast<T*>(node)) found.push_back(one);
    for (const auto* list : {&node->children().content, &node->children().above})
      for (const Ref<Node>& child : *list) std::ranges::copy(inDialog<T>(child), std::back_inserter(found));
    return found;
  }

  static QString dialogText() {
    QStringList texts;
    for (const Text* text : inDialog<Text>()) texts += text->text();
    return texts.join(u'\n');
  }

  // Throws instead of using ASSERT, which gtest allows only in functions that return void.
  static Button& button(const QString& label) {
    for (Button* button : inDialog<Button>())
      if (button->label() == label) return *button;
    throw Error("No button " + label + " in '" + dialogTitle() + "'");
  }
  void answer(const QString& label) { tap(centerOf(button(label))); }

  void awaitFile() {
    if (!waitUntil([] { return dynamic_cast<PdfSaveDialog*>(PopUps::topmostModal()); }, 40'000))
      throw Error("No file is offered, but '" + dialogTitle() + "'");
  }
  QString saveFile() {  // returns where it lies
    awaitFile();
    answer("Save");
    // Takes the newest entry. A later file of the same name overwrites the earlier copy.
    QFile file(folder_.filePath(files.saved.back().name));
    file.open(QFile::WriteOnly);
    file.write(files.saved.back().bytes);
    return file.fileName();
  }

  // Output on the error channel fails the test too, so a file that a program merely complains
  // about does not pass.
  static QString outputOf(const QString& program, const QStringList& arguments) {
    QProcess process;
    process.start(program, arguments);
    EXPECT_TRUE(process.waitForFinished() && process.exitCode() == 0) << qPrintable(program);
    EXPECT_EQ(process.readAllStandardError(), "");
    return QString::fromUtf8(process.readAllStandardOutput());
  }

  FakeFiles files;

 private:
  QTemporaryDir folder_;
  QScopedValueRollback<QString> product_{SarvikSettings::sarvikName, "Sarvik"};  // a login may change it
};

}  // namespace sarvik
