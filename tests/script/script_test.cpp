/*
 * Runs short script texts against C++ objects and checks the values, the messages of errors and
 * what is left in the context. The fixture's run reads a text and runs it on the shared context
 * record; errorOf does the same and turns a thrown Error into its text. The context lives as long
 * as one test, so what one run assigns is there for the next. Later tests reach the limits on
 * time, memory and recursion, and check that runs neither disturb each other nor keep objects
 * alive.
 */
#include "script/script.h"

#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/error.h"
#include "core/function.h"
#include "core/list.h"

namespace sarvik {

class Pump : public Object {
  KV_OBJECT(Pump)
  KV_MEMBER(double, speed, setSpeed, 0)
  KV_MEMBER(Ref<Pump>, next, setNext)

 public:
  QString label(const QString& unit) const { return QStringLiteral("%1 %2").arg(speed()).arg(unit); }
  void fail() { throw Error("Pump is blocked"); }
};

KV_REGISTER(Pump, Object, "plant").method("label", &Pump::label).method("fail", &Pump::fail);

namespace {

class ScriptTest : public testing::Test {
 protected:
  Value run(const QString& text, const ScriptOptions& options = {}) {
    return Script(text).run(*context, options);
  }
  // Gives an empty text when the script ends well, so a comparison with an expected message then
  // fails. Exceptions other than Error pass through.
  QString errorOf(const QString& text, const ScriptOptions& options = {}) {
    try {
      run(text, options);
    } catch (const Error& error) {
      return error.text();
    }
    return {};
  }

  Ref<Record> context = make<Record>();
};

TEST_F(ScriptTest, ATextIsAnExpressionStatementsOrABody) {
  context->set("A", 5);
  // Without a return, the value is that of the last statement if it is an expression: with A at 5,
  // twice is 10 and the result 11. An if or a function declaration at the end gives undefined. The
  // cases share one context, so their order matters to the checks after the loop.
  const std::pair<const char*, const char*> cases[] = {
      {"A + 1", "6"},
      {"A > 4 // enough", "true"},
      {"A == 5;", "true"},
      {"var twice = A * 2; twice + 1", "11"},
      {"if (A > 4) return 'high'; return 'low';", "high"},
      {"var watched:String = 'A'; return watched + A;", "A5"},
      {"x = 1; if (A) { x = 2; }", "undefined"},
      {"x = f(); function f() { return A; }", "undefined"},
      {"'a;b'", "a;b"},
      {"[A, 'b'].join()", "5,b"},
      {"", "undefined"},
  };
  for (const auto& [text, result] : cases) EXPECT_EQ(run(text).toText(), result) << text;
  // A var at the top level becomes a member as well. x was 2 after the if case and is 5 after the
  // later one, which calls f above its declaration.
  EXPECT_EQ(context->get("watched").toText(), "A");
  EXPECT_EQ(context->get("x").toNumber(), 5);
}

TEST_F(ScriptTest, NamesAreLookedUpInOrder) {
  auto functions = make<Record>(), row = make<Record>();
  auto answer = [](const char* text) { return make<Function>([text](const Arguments&) { return text; }); };
  for (const char* name : {"A", "B", "C", "parseInt"}) functions->set(name, answer("function"));
  for (const char* name : {"A", "B"}) row->set(name, "row");
  context->set("A", "context");
  const ScriptOptions options{.functions = functions, .self = row};
  // The context goes before self, self before functions, and functions before the language. A is
  // in all three and gives "context", B gives "row", C and the replaced parseInt give "function";
  // Math is in none, so the built-in max answers 2.
  EXPECT_EQ(run("[A, B, C(), parseInt('7'), Math.max(1, 2), this.A].join()", options).toText(),
            "context,row,function,function,2,row");
}

TEST_F(ScriptTest, AssignedNamesBecomeMembersAlsoWhenTheScriptFailsLater) {
  context->set("x", 1);
  context->set("when", Date{0});
  const ScriptOptions options{.contextName = "__CONTEXT__"};
  // The statements before the error keep their effect. The date is changed in place and never
  // assigned, yet its new time has to reach the context. contextName lets the script name the
  // context itself, and so reach members like 'two words' that are no identifiers.
  EXPECT_EQ(
      errorOf("x += 1; fresh = x;\nwhen.setTime(5); __CONTEXT__['two words'] = 3; missing.member", options),
      "missing is not defined (line 2)");
  EXPECT_EQ(context->get("x").toNumber(), 2);
  EXPECT_EQ(context->get("fresh").toNumber(), 2);
  EXPECT_EQ(context->get("two words").toNumber(), 3);
  EXPECT_EQ(context->get("when").date().time, 5);
  EXPECT_FALSE(context->hasMember("__CONTEXT__"));
  // typeof may ask for an unknown name without an error, but reading the name raises one. Were the
  // condition false, the script would give 0 and no message.
  EXPECT_EQ(errorOf("typeof fresh2 == 'undefined' ? fresh2 : 0"), "fresh2 is not defined (line 1)");
  context = make<Record>();
  EXPECT_EQ(errorOf("fresh"), "fresh is not defined (line 1)");
}

TEST_F(ScriptTest, ObjectsCrossByReferenceAndKeepTheirIdentity) {
  auto row = make<Record>();
  auto rows = make<List>(std::vector<Value>{row});
  auto pump = make<Pump>();
  pump->setNext(pump);
  context->set("rows", rows);
  context->set("row", row);
  context->set("pump", pump);
  EXPECT_TRUE(run("rows[0] === row && pump.next === pump && rows.indexOf(row) == 0").toBoolean());

  // late enters the list before it has members, so a copy made by push would lack inner. The text
  // '7' has to become a number, because speed is a double.
  run("row.a = 1; pump.speed = '7'; var late = {}; rows.push(late); late.inner = [1]; late.inner.push(row);");
  EXPECT_EQ(row->get("a").toNumber(), 1);
  EXPECT_EQ(run("pump.label('rpm')").toText(), "7 rpm");
  ASSERT_EQ(rows->size(), 2u);
  EXPECT_EQ((*rows)[1].object(), context->get("late").object());
  EXPECT_EQ((*rows)[1].object()->get("inner").as<List>()->items()[1].object(), row.get());

  EXPECT_EQ(errorOf("\npump.colour = 1"), "colour can't be set (line 2)");
  EXPECT_EQ(errorOf("pump.fail()"), "Pump is blocked (line 1)");
  pump->setNext({});
}

TEST_F(ScriptTest, ListsAndRecordsBehaveAsArraysAndObjects) {
  const std::pair<const char*, const char*> cases[] = {
      {"list.sort().join('')", "123"},
      {"list.splice(1, 1); list.unshift(0); list.push(8, 9); list.join('')", "03289"},
      {"list.length = 1; list[2] = 5; JSON.stringify(list)", "[3,null,5]"},
      {"[0].concat(list).length", "4"},
      {"list instanceof Array && Array.isArray(list) && !(row instanceof Array)", "true"},
      {"var sum = 0; for (var i in list) sum += list[i]; sum", "6"},
      {"var keys = ''; for (var key in row) keys += key; keys", "ab"},
      {"delete row.a; JSON.stringify(row) + row.hasOwnProperty('a') + ('b' in row)", "{\"b\":null}falsetrue"},
  };
  for (const auto& [text, result] : cases) {
    // Both are made anew for each case because the scripts change them in place. The splice case
    // turns 3,1,2 into 3,2, then 0,3,2 and at last 0,3,2,8,9.
    context->set("list", make<List>(std::vector<Value>{3, 1, 2}));
    context->set("row", Ref<Record>(new Record{{"a", 1}, {"b", nullptr}}));
    EXPECT_EQ(run(text).toText(), result) << text;
  }
}

TEST_F(ScriptTest, WhatCannotBeReadIsAnErrorWithItsLine) {
  for (const char* text : {"if (", "}", "a b", "x = 'open", "return (1"}) {
    EXPECT_THROW(Script{text}, Error) << text;
    EXPECT_TRUE(errorOf(QString("x = 1;\n\n") + text).endsWith("(line 3)")) << text;
  }
}

TEST_F(ScriptTest, ARunawayScriptEndsAndTheNextOneRuns) {
  auto functions = make<Record>();
  functions->set("nested", make<Function>([&](const Arguments&) {
                   return Script("while (true) {}").run(*make<Record>(), {.timeLimit = 10});
                 }));
  const ScriptOptions options{.functions = functions, .timeLimit = 50};
  EXPECT_EQ(errorOf("try { while (true) {} } catch (error) {}", options), "The script takes too long");
  // The nested run uses up its own limit of 10 first. The outer script catches that like any
  // error, then loops until its own 50 are gone, which it cannot catch.
  EXPECT_EQ(errorOf("try { nested(); } catch (error) { while (true) {} }", options),
            "The script takes too long");
  EXPECT_EQ(run("try { nested(); } catch (error) { return error.message; }", options).toText(),
            "The script takes too long");
  EXPECT_EQ(errorOf("function deeper() { deeper(); } deeper();"),
            "Maximum call stack size exceeded. (line 1)");
  EXPECT_EQ(run("1 + 1").toNumber(), 2);
}

TEST_F(ScriptTest, WhatItReturnsIsReadWithinItsTime) {
  // The loops sit in getters and in toString, which run when a result, a member or a thrown value
  // is read. That reading has to count against the limit too.
  for (const char* text : {"return {get a() { for (;;); }}", "x = [{get a() { for (;;); }}]",
                           "throw {toString() { for (;;); }}"})
    EXPECT_EQ(errorOf(text, {.timeLimit = 50}), "The script takes too long") << text;
  EXPECT_FALSE(context->hasMember("x"));
}

TEST_F(ScriptTest, CannotEatTheMemory) {
  // The time limit is high so that the check of the length ends these calls, not the clock. Some
  // become too long only by multiplication: replacing 3e4 letters with 3e4 letters each would make
  // 9e8.
  for (const char* text : {"new Array(2e9).fill(1)", "new Array(2e9).join('ab')", "Array.from({length: 2e9})",
                           "'ab'.repeat(5e8)", "''.padEnd(1e9)", "JSON.stringify({a: new Array(2e9)})",
                           "new Array(1e6).join('a'.repeat(1e3))", "'a'.repeat(1e7).split('')",
                           "var s = 'a'.repeat(3e4); s.replace(/a/g, s)"})
    EXPECT_TRUE(errorOf(text, {.timeLimit = 60'000}).startsWith("Too long")) << text;
  EXPECT_EQ(run("typeof Float64Array + typeof ArrayBuffer").toText(), "undefinedundefined");
  EXPECT_EQ(errorOf("var all = []; for (;;) all.push('a'.repeat(1e6).toUpperCase());", {.timeLimit = 60'000}),
            "The script takes too much memory");
  EXPECT_EQ(run("new Array(3).fill(1).join()").toText(), "1,1,1");
  EXPECT_EQ(run("['a b'.split(), 'a b c'.split(' ', 2)].map(x => x.length).join()").toText(), "1,2");
  EXPECT_EQ(run("JSON.stringify({a: [1], b: 2}, (key, value) => key == 'b' ? undefined : value)").toText(),
            R"({"a":[1]})");
}

TEST_F(ScriptTest, LeavesTheLanguageAsItFoundIt) {
  // One run breaks the built-in objects and the next has to find them whole. extra is then
  // undefined, which join writes as nothing, hence the two commas.
  run("Math.max = function() { return 0; }; Array.prototype.join = null; Object.prototype.extra = 1;"
      "Object.prototype.toString = null; String.prototype.trim = null; delete JSON.parse;");
  EXPECT_EQ(run("[Math.max(1, 2), ({}).extra, {}, ' a '.trim(), JSON.parse('3')].join()").toText(),
            "2,,[object Object],a,3");
  // A script must still be able to give its own objects a member whose name a built-in prototype
  // has too.
  EXPECT_EQ(run("var o = {}; o.toString = function() { return 'own'; }; var e = new Error(); e.name = 'Mine';"
                "return o + e.name;")
                .toText(),
            "ownMine");
}

TEST_F(ScriptTest, NestedRunsHaveTheirOwnFunctionsAndOutput) {
  QString outer, inner;
  auto functions = make<Record>();
  functions->set(
      "nested", make<Function>([&](const Arguments& arguments) {
        // The nested script has its own context and print and is given no functions, so its typeof
        // gives 'undefined', which the outer script prints between a and b.
        auto names = make<Record>();
        names->set("given", arguments[0]);
        return Script("printf(given.a + '!'); typeof nested").run(*names, {.print = [&](const QString& text) {
          inner += text;
        }});
      }));
  const Value result = run("printf('a'); printf(nested({a: 5})); printf('b');",
                           {.functions = functions, .print = [&](const QString& text) { outer += text; }});
  EXPECT_EQ(outer, "aundefinedb");
  EXPECT_EQ(inner, "5!");
}

TEST_F(ScriptTest, AFunctionThatIsLeftBehindWorksAndKeepsNoObjectAlive) {
  // The fixture's context exists already and is part of this count. The block ends the local
  // references before the second count.
  const size_t before = Object::liveCount();
  {
    auto pump = make<Pump>();
    pump->setSpeed(3);
    context->set("pump", pump);
    context->set("meta", make<Record>());
    run("meta.twice = function(by) { return pump.speed * by; }; rows = [{a: 1}, {a: [meta]}];");
    EXPECT_EQ(context->get("meta").object()->call("twice", {2}).toNumber(), 6);
    EXPECT_EQ(run("meta.twice(5)").toNumber(), 15);
    const Ref<Function> kept = context->get("meta").object()->get("twice").as<Function>();
    // From here kept holds the function, but the function must not hold the pump. With the pump
    // gone, a call has to raise an Error.
    context->members().clear();
    pump = nullptr;
    EXPECT_THROW(kept->invoke({1}), Error);
  }
  EXPECT_EQ(Object::liveCount(), before) << Object::liveReport().toStdString();
}

}  // namespace
}  // namespace sarvik
