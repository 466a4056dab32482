#include <gtest/gtest.h>

#include <QDirIterator>

#include "fuzz/targets.h"

namespace sarvik {
namespace {

// Each file once crashed or froze the program, or is a start for the fuzzer. Its folder names its target.
TEST(Corpus, IsTakenWell) {
  QDirIterator files(fuzz::corpusFolder(), QDir::Files, QDirIterator::Subdirectories);
  ASSERT_TRUE(files.hasNext());
  while (files.hasNext()) {
    QFile file(files.next());
    ASSERT_TRUE(file.open(QFile::ReadOnly));
    const fuzz::Target target = fuzz::targets().at(files.fileInfo().dir().dirName());
    EXPECT_NO_THROW(target(file.readAll())) << qPrintable(file.fileName());
  }
}

}  // namespace
}  // namespace sarvik
