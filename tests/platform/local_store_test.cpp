/*
 * Checks a keyed store that lives in one file, and the pair protect and unprotect, which need a
 * key file. The store tests work in a temporary folder, and most write with one store and read
 * with a second on the same path, so that the values compared have passed through the file and not
 * just through memory. The test of secrets works on the key in the application's own config folder
 * and removes it at the end.
 */
#include "platform/local_store.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>

#include <QDir>
#include <QFile>
#include <QStandardPaths>
#include <QTemporaryDir>

#include "core/json.h"
#include "core/list.h"
#include "platform/secrets.h"

namespace sarvik {
namespace {

TEST(LocalStore, KeepsValuesOfEveryKindInTheirOrder) {
  const QTemporaryDir folder;
  // The folder "deep" does not exist yet, so the store has to create it before it can count as
  // open.
  const QString path = folder.filePath("deep/settings.store");
  const auto record = make<Record>();
  // The names are not in alphabetical order, so a store that sorts them fails. 4'000'000'000 lies
  // above the signed 32-bit limit of 2'147'483'647.
  for (const auto& [name, value] :
       std::initializer_list<MemberMap::Entry>{{"z", 1},
                                               {"a", 2.5},
                                               {"nan", std::nan("")},
                                               {"big", 4'000'000'000u},
                                               {"text", ""},
                                               {"none", nullptr},
                                               {"unset", {}},
                                               {"flag", false},
                                               {"list", make<List>(std::vector<Value>{"é", make<Record>()})}})
    record->set(name, value);
  {
    // No flush is called here, so everything has to be in the file by the time this scope destroys
    // the store.
    LocalStore store(path);
    EXPECT_TRUE(store.isOpen());
    store.set("record", record);
    // The length is given because the first byte is zero and would otherwise end the text at once.
    store.set("bytes", make<Bytes>(QByteArray("\0\xFF", 2)));
    store.set("gone", 1);
    store.set("none", nullptr);
    store.remove("gone");
  }
  LocalStore store(path);
  EXPECT_EQ(store.keys(), std::vector<Name>({"record", "bytes", "none"}));
  // A removed key reads as undefined, while a key that was set to null is still listed and reads
  // as null.
  EXPECT_TRUE(store.get("gone").isUndefined());
  EXPECT_TRUE(store.get("none").isNull());
  ASSERT_TRUE(store.get("bytes").as<Bytes>());
  EXPECT_EQ(store.get("bytes").as<Bytes>()->data, QByteArray("\0\xFF", 2));
  auto* read = store.get("record").as<Record>();
  ASSERT_TRUE(read);
  EXPECT_EQ(read->keys(), record->keys());
  // The JSON covers the nested list, which the loop below leaves out; the loop compares kinds as
  // well.
  EXPECT_EQ(toJson(read), toJson(record));
  for (Name key : {"a"_n, "nan"_n, "big"_n, "text"_n, "none"_n, "unset"_n, "flag"_n}) {
    EXPECT_EQ(read->get(key).kind(), record->get(key).kind()) << key.text().toStdString();
    EXPECT_TRUE(same(read->get(key), record->get(key)));
  }
}

TEST(LocalStore, WritesSoonAfterAChange) {
  const QTemporaryDir folder;
  ManualClock clock;
  LocalStore store(folder.filePath("s"));
  store.set("a", 1);
  store.set("a", 2);
  clock.advance(1000);
  // The first store is still alive and was never flushed, so passing time alone must have caused
  // the write. Of two changes in a row the later one counts.
  EXPECT_EQ(LocalStore(folder.filePath("s")).get("a").toInt(), 2);
  store.clear();
  clock.advance(1000);
  EXPECT_TRUE(LocalStore(folder.filePath("s")).keys().empty());
}

TEST(LocalStore, SaysWhenThePlatformRefuses) {
  const QTemporaryDir folder;
  // A plain file stands where the next path needs a folder, so "file/below" can't be created.
  QFile(folder.filePath("file")).open(QFile::WriteOnly);
  LocalStore closed(folder.filePath("file/below/s"));
  closed.set("a", 1);
  EXPECT_FALSE(closed.isOpen());
  // A store that could not open drops what it is given.
  EXPECT_FALSE(closed.has("a"));
  EXPECT_FALSE(closed.flush());

  LocalStore refused(folder.filePath("s"));
  QDir(folder.path()).mkdir("s");  // something else has taken the place
  refused.set("a", 1);
  EXPECT_FALSE(refused.flush());
  // After a failed write the value is still held in memory.
  EXPECT_EQ(refused.get("a").toInt(), 1);

  QFile damaged(folder.filePath("damaged"));
  damaged.open(QFile::WriteOnly);
  damaged.write("\xA1no map");
  damaged.close();
  EXPECT_TRUE(LocalStore(damaged.fileName()).keys().empty());
  // This is the second store on the damaged file: opening and dropping the first must not have
  // hidden the damage.
  EXPECT_TRUE(LocalStore(damaged.fileName()).wasDamaged());
}

TEST(LocalStore, AFullDiskLeavesTheOldFileAndIsAFailure) {
  const QTemporaryDir folder;
  LocalStore store(folder.filePath("full"));
  store.set("a"_n, "old");
  ASSERT_TRUE(store.flush());
  store.set("a"_n, QString(100, u'n'));

  rlimit usual;
  getrlimit(RLIMIT_FSIZE, &usual);
  // Only the soft limit is lowered. A process without privileges can't raise a hard limit again,
  // so lowering that too would make the restoring below fail.
  const rlimit full{20, usual.rlim_max};
  // By default SIGXFSZ ends the process; while it is ignored, a write past 20 bytes just returns
  // an error.
  const auto handler = std::signal(SIGXFSZ, SIG_IGN);
  setrlimit(RLIMIT_FSIZE, &full);
  // The result is kept and checked later, because the limit holds for the whole process, including
  // what the test framework may write to a file.
  const bool isWritten = store.flush();
  setrlimit(RLIMIT_FSIZE, &usual);
  std::signal(SIGXFSZ, handler);

  EXPECT_FALSE(isWritten);
  EXPECT_EQ(LocalStore(folder.filePath("full")).get("a"_n).toText(), "old");
}

TEST(Secrets, ComeBackOnlyWithTheKeyOfTheDevice) {
  const QString secret = QStringLiteral("pässword");
  const QString kept = protect(secret);
  // The search is for the ASCII tail only, which has the same bytes in Latin-1 and UTF-8, unlike
  // the "ä".
  EXPECT_FALSE(QByteArray::fromBase64(kept.toLatin1()).contains("ssword"));
  // Protecting the same text twice gives different results.
  EXPECT_NE(kept, protect(secret));
  EXPECT_EQ(unprotect(kept), secret);
  EXPECT_EQ(unprotect(protect("")), "");

  QString changed = kept;
  // Whatever character stands here, it becomes a different one that is still valid Base64.
  changed[20] = changed[20] == 'A' ? 'B' : 'A';
  // Four characters are one whole Base64 group, so the shortened text still decodes and has to be
  // refused for its content.
  for (const QString& text : {changed, QString(), secret, kept.chopped(4)})
    EXPECT_TRUE(unprotect(text).isNull());

  const QString key = QStandardPaths::writableLocation(QStandardPaths::AppConfigLocation) + "/key";
  EXPECT_EQ(QFile::permissions(key) & (QFile::ReadGroup | QFile::ReadOther), QFile::Permissions());
  QFile damaged(key);
  // The flush puts the ten bytes on disk while the file is still open. The calls above worked with
  // the intact key, so protect must notice the change in the file.
  ASSERT_TRUE(damaged.open(QFile::WriteOnly) && damaged.write("half a key") && damaged.flush());
  EXPECT_TRUE(protect(secret).isNull());
  EXPECT_EQ(QFileInfo(key).size(), 10) << "a key that can't be read is not replaced";
  QFile::remove(key);
  EXPECT_TRUE(unprotect(kept).isNull());
}

}  // namespace
}  // namespace sarvik
