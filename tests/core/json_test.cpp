/*
 * Tests the JSON reader and writer: round trips, the difference between absent and null, and the
 * place named in errors. Texts are compared character by character, so the order of keys, the form
 * of numbers and the choice of escapes all count as part of the result.
 */
#include "core/json.h"

#include <gtest/gtest.h>

#include "core/error.h"
#include "core/list.h"
#include "core/record.h"

namespace sarvik {
namespace {

TEST(Json, WhatIsWrittenReadsBackTheSame) {
  const char* texts[] = {
      R"({"z":1,"a":[true,false,null,-0.5,1e+21,12345678901],"m":{}})",
      R"(["\"\\\n\u0001","°",[],""])",
      R"("😀")",
  };
  for (const QString text : texts) {
    EXPECT_EQ(toJson(parseJson(text)), text);
    // The indented form has to read back to the same values, too, so it is written again in the
    // short form and compared with the original.
    EXPECT_EQ(toJson(parseJson(toJson(parseJson(text), true))), text);
  }
  EXPECT_EQ(toJson(parseJson(QByteArray("{\"a\":[1]}")), true), "{\n  \"a\": [\n    1\n  ]\n}");
  EXPECT_EQ(parseJson(QString(R"("\ud83d\ude00\/")")).toText(), QString::fromUtf8("😀/"));
}

TEST(Json, AbsentDiffersFromNull) {
  const Value value = parseJson(QString(R"({"a":null})"));
  EXPECT_TRUE(value.object()->get("a").isNull());
  EXPECT_TRUE(value.object()->get("b").isUndefined());
  auto record = make<Record>();
  record->set("none", Value());
  record->set("null", nullptr);
  record->set("nan", std::nan(""));
  record->set("date", Date{0});
  // An undefined value is left out with its key, whereas null stays. JSON has no form for NaN,
  // which becomes null.
  EXPECT_EQ(toJson(record), R"({"null":null,"nan":null,"date":"1970-01-01T00:00:00.000Z"})");
}

TEST(Json, MalformedTextIsAnErrorWithItsPlace) {
  const std::pair<QString, const char*> cases[] = {
      {"", "Line 1, column 1"},
      {"{\n  \"a\" 1}", "Line 2, column 7: ':' is expected"},
      {"[1,]", "Line 1, column 4"},
      {"[1 2]", "Line 1, column 4"},
      {"{a:1}", "Line 1, column 2"},
      {"\"abc", "Line 1, column 5"},
      {"\"\\u12", "Line 1, column 4"},
      {"\"\\", "Line 1"},
      {"01", "Line 1"},
      {"1.", "Line 1"},
      {"-", "Line 1"},
      {"nul", "Line 1"},
      {"1 2", "Line 1, column 3"},
      {QString("[").repeated(1'000'000), "Line 1, column 501: Nested too deeply"},
  };
  for (const auto& [text, message] : cases) {
    try {
      parseJson(text);
      // Shortened because one of the texts is a million characters long.
      ADD_FAILURE() << text.left(40).toStdString();
    } catch (const Error& error) {
      EXPECT_TRUE(error.text().startsWith(message)) << error.text().toStdString();
    }
  }
  auto loop = make<List>();
  loop->add(loop);
  EXPECT_THROW(toJson(loop), Error);
  // The list holds itself and would never be released unless the circle is broken by hand.
  loop->items().clear();
}

}  // namespace
}  // namespace sarvik
