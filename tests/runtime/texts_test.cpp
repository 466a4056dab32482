/*
 * Checks the text helpers and the two tools that write timings. The helper tests compare single
 * results, and natCompare is also tried on random text, to show that it is a true order. The
 * timing tests move a ManualClock and read what reaches Qt's message handler while DebugOutput
 * stands in for it.
 */
#include <gtest/gtest.h>
#include <QLoggingCategory>

#include <random>

#include "core/clock.h"
#include "core/list.h"
#include "runtime/texts/hex16.h"
#include "runtime/texts/nat_compare.h"
#include "runtime/texts/sprintf.h"
#include "runtime/texts/string_util.h"
#include "runtime/timing/elapse_timer.h"
#include "runtime/timing/time_tracer.h"

namespace sarvik {
namespace {

TEST(StringUtil, AnswersAsItsCallersExpect) {
  using namespace StringUtil;
  EXPECT_EQ(trim(" \t\r\n\f"), "");
  EXPECT_FALSE(trim({}).isNull());
  EXPECT_EQ(trim(QString(" a b\u00A0 ")), QString("a b\u00A0"));
  EXPECT_EQ(replace("aaa", "aa", "b"), "ba");
  EXPECT_EQ(replace("abc", "", "x"), "abc");
  // Places without an argument stay, and a list given alone is spread over them. Places are filled
  // in order, so a {1} that comes in with an argument is itself filled.
  EXPECT_EQ(substitute("{0} - {1}", {"a"}), "a - {1}");
  EXPECT_EQ(substitute("{0}{1}", {make<List>(std::vector<Value>{"x", nullptr})}), "xnull");
  EXPECT_EQ(substitute("{0}", {"{1}", "z"}), "z");
  EXPECT_EQ(trimArrayElements(" a , b,c ", ","), "a,b,c");
  EXPECT_EQ(convertCrazyString("a%41b", '%'), "aAb");
  // The percent sign made from %25 is not read again with the 41 behind it.
  EXPECT_EQ(convertCrazyString("50%37 off%2541", '%'), "50% off%41");
  // Only a pair with exactly one equals sign is kept.
  const auto pairs = stringToObject("a=1;b;c=2=3", ";", "=");
  EXPECT_EQ(pairs->keys(), std::vector<Name>{"a"});
  EXPECT_EQ(pairs->get("a").toText(), "1");
}

TEST(Hex16, ReadsAndWritesColours) {
  for (const char* text : {"#ABC", "0xabc", "a bc", "ABCxyz"}) EXPECT_EQ(Hex16::toUint(text), 0xABCu) << text;
  EXPECT_EQ(Hex16::toUint("zz"), 0u);
  EXPECT_EQ(Hex16(5).toString(), "05");
  EXPECT_EQ(Hex16("#abc").toString(), "ABC");
  EXPECT_EQ(Hex16(true).valueOf(), 0u);
}

TEST(NatCompare, OrdersNumbersByTheirValue) {
  // When values are equal, more leading zeros come first: a010 before a10, 007 before 07. Capitals
  // come before small letters.
  const struct {
    const char* a;
    const char* b;
    int order;
  } cases[] = {{"item9", "item10", -1}, {"a10", "a010", 1}, {"007", "07", -1},
               {"x", "x ", -1},         {"a b", "ab", 1},   {"B", "a", -1},
               {"", "a", -1},           {"", "", 0},        {"a1b2", "a1b2", 0}};
  for (const auto& [a, b, order] : cases) {
    EXPECT_EQ(natCompare(QString(a), QString(b)), order) << a << " and " << b;
    EXPECT_EQ(natCompare(QString(b), QString(a)), -order) << b << " and " << a;
  }
  EXPECT_EQ(natCaseCompare(u"B", u"a"), 1);
}

// A comparison that contradicts itself lets a sort run out of its list.
TEST(NatCompare, IsAnOrder) {
  std::mt19937 random(1);
  const auto text = [&random] {
    QString text;
    // Eight characters with 0 twice, and at most five drawn, so equal runs and leading zeros come
    // up often.
    for (int length = int(random() % 6); length > 0; --length) text += u"0012 ab-"[random() % 8];
    return text;
  };
  for (int i = 0; i < 300'000; ++i) {
    const QString a = text(), b = text(), c = text();
    const int ab = natCompare(a, b), bc = natCompare(b, c), ac = natCompare(a, c);
    ASSERT_EQ(ab, -natCompare(b, a)) << '[' << a.toStdString() << "][" << b.toStdString() << ']';
    // Ties are included: a before or equal to b, and b to c, must never put a behind c.
    if (ab <= 0 && bc <= 0) {
      ASSERT_LE(ac, 0) << '[' << a.toStdString() << "][" << b.toStdString() << "][" << c.toStdString() << ']';
    }
  }
}

TEST(Sprintf, FormatsEachConversion) {
  // The prefix counts towards the width: 0x00ff fills six places. Precision cuts hello to two
  // letters before padding. A minus flag beats a zero flag, %u wraps -1 to 32 bits and a lone
  // percent at the end stays.
  const struct {
    const char* format;
    Value value;
    const char* text;
  } cases[] = {{"%5d", 42, "   42"},     {"%-5d|", 42, "42   |"},
               {"%05d", -42, "-0042"},   {"%.3d", 7, "007"},
               {"%+d", 5, "+5"},         {"%#X %%", 255, "0XFF %"},
               {"%#06x", 255, "0x00ff"}, {"%#o", 8, "010"},
               {"%u", -1, "4294967295"}, {"%8.3f", -1.5, "  -1.500"},
               {"%#.0f", 2, "2."},       {"%5.2s", "hello", "   he"},
               {"%c", 65, "A"},          {"%-08.3f|", 1, "1.000   |"},
               {"%ld", 3.9, "3"},        {"%.1f", -0.26, "-0.3"},
               {"50%", 1, "50%"}};
  for (const auto& [format, value, text] : cases) EXPECT_EQ(sprintf(format, {value}), text) << format;
  // Conversions beyond the arguments get undefined, which %d shows as 0 and %f as NaN.
  EXPECT_EQ(sprintf("%X %x %s %d %f", {255, 255}), "FF ff undefined 0 NaN");
}

// What goes to the debug output while it lives.
class DebugOutput {
 public:
  DebugOutput() {
    lines.clear();
    before_ = qInstallMessageHandler(
        [](QtMsgType, const QMessageLogContext&, const QString& line) { lines += line; });
  }
  ~DebugOutput() { qInstallMessageHandler(before_); }
  // Static, because Qt takes a plain function pointer, which cannot carry an object.
  static inline QStringList lines;

 private:
  QtMessageHandler before_;
};

TEST(TimeTracer, StampsItsLinesAndForgetsOldOnes) {
  ManualClock clock;
  const DebugOutput output;
  TimeTracer& tracer = TimeTracer::instance();
  tracer.trace0("first");
  // The line is stored, but not written out until its logging category is enabled.
  EXPECT_EQ(output.lines, QStringList());
  QLoggingCategory::setFilterRules("sarvik.trace.debug=true");
  clock.advance(1500);
  tracer.trace0("second");
  const auto& lines = tracer.getAllTraces();
  const auto seconds = [&lines](size_t fromEnd) {
    return lines[lines.size() - fromEnd].trimmed().section(' ', 0, 0).toDouble();
  };
  // Stamps are read back from printed text, so the tolerance leaves room for rounding.
  EXPECT_NEAR(seconds(1) - seconds(2), 1.5, 0.0011);
  EXPECT_TRUE(lines.back().endsWith(" s: second"));
  EXPECT_EQ(output.lines.back(), lines.back());
  QLoggingCategory::setFilterRules({});
  tracer.enabled = false;
  tracer.trace0("third");
  EXPECT_TRUE(lines.back().endsWith("second"));
  tracer.enabled = true;
  for (int i = 0; i < 10'000; ++i) tracer.trace0("more");
  EXPECT_LT(lines.size(), 5000u);
}

TEST(ElapseTimer, WritesAndAddsUpTimes) {
  ManualClock clock;
  const DebugOutput output;
  ElapseTimer timer("Create Objects");
  clock.advance(12);
  timer.stop();
  clock.advance(5);
  // stop() begins a new span: this reports 5 ms, not 17.
  timer.stop("Other");
  ElapseTimer().stop();
  for (int i = 0; i < 2; ++i) {
    const double start = ElapseTimer::getTime();
    clock.advance(7);
    ElapseTimer::timeWatch("total", start);
  }
  ElapseTimer::printTimes();
  // The first call empties the sums, 7 and 7 under total, so this one prints nothing.
  ElapseTimer::printTimes();
  EXPECT_EQ(output.lines, QStringList({"Create Objects: 12 milliseconds", "Other: 5 milliseconds",
                                       "TIMER: 0 milliseconds", "total: 14"}));
}

}  // namespace
}  // namespace sarvik
