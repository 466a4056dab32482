#include <gtest/gtest.h>

#include <QDirIterator>

#include "dashboard/metadata/property_descriptor.h"
#include "fuzz/targets.h"
#include "rig/rig.h"
#include "runtime/objects/fake_length_collection.h"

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

// Inputs of the target "members" mean something else with each new class, so its findings are kept as code.
TEST(Corpus, RingsAndHugeLengthsFromScriptsEnd) {
  const Rig rig;
  const auto descriptor = make<PropertyDescriptor>();
  descriptor->safeUpdateFlag("self", descriptor);
  EXPECT_TRUE(descriptor->clone());
  EXPECT_EQ(rig.errors.size(), 1);
  descriptor->setFlags(nullptr);

  EXPECT_LE(make<FakeLengthCollection>(2'000'000'000)->length(), 120'000);
}

}  // namespace
}  // namespace sarvik
