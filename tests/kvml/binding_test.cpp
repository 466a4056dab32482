#include <gtest/gtest.h>

#include "core/error.h"
#include "kvml/bindings/document_bindings.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "kvml/test_components.h"

namespace sarvik {

class Bindings : public testing::Test {
 protected:
  Ref<BindingDescriptor> declare(const QString& expression, const char* property = "text") {
    auto binding = make<BindingDescriptor>(BindingHandle::Kind::Property, property, expression);
    binding->setTargetObjectId("target", true);
    if (document->contains("target")) binding->setCarrier(target);
    bindings->make({binding});
    return binding;
  }

  ManualClock clock;
  Ref<InternalDocument> document = make<InternalDocument>();
  Ref<DocumentBindings> bindings = make<DocumentBindings>(*document);
  Ref<TestLabel> target = make<TestLabel>();
  Ref<TestLabel> source = make<TestLabel>();
};

TEST_F(Bindings, FollowTheirSourceUntilTheyEnd) {
  source->setText("one");
  const auto handle = KVMLBindingUtils::bindProperty(target, "text"_n, source, "text"_n);
  EXPECT_EQ(target->text(), "one");
  EXPECT_EQ(handle->sourceValue().toText(), "one");
  source->setText("two");
  EXPECT_EQ(target->text(), "two");
  KVMLBindingUtils::unbindProperty(target, "text"_n);
  source->setText("three");
  EXPECT_EQ(target->text(), "two");
  EXPECT_FALSE(KVMLBindingUtils::isBindingSource(source));

  KVMLBindingUtils::bindStyle(target, "color"_n, source, "text"_n);
  EXPECT_EQ(target->getStyle("color"_n).toText(), "three");
  KVMLBindingUtils::bindProperty(target, "data"_n, source);
  EXPECT_EQ(target->data().object(), source.get());
  EXPECT_THROW(KVMLBindingUtils::bindProperty(target, "text"_n, "text"), Error);
  EXPECT_THROW(KVMLBindingUtils::bindStyle(make<TestSeries>(), "color"_n, source), Error);
}

TEST_F(Bindings, TakeThePlaceOfEachOther) {
  const auto other = make<TestLabel>();
  const auto first = KVMLBindingUtils::bindProperty(target, "text"_n, source, "text"_n);
  const auto second = KVMLBindingUtils::bindProperty(target, "text"_n, other, "text"_n);
  other->setText("other");
  source->setText("late");
  EXPECT_EQ(target->text(), "other");

  KVMLBindingUtils::unbindPropertyByDescriptor(first);
  EXPECT_EQ(KVMLBindingUtils::getBindingDescriptor(target, "text"_n), second.get());

  // A declared one stands beside it and comes to light when the other ends.
  document->insert("target", target);
  document->insert("source", source);
  const auto declared = declare("{source.text}");
  EXPECT_EQ(KVMLBindingUtils::getAllBindingDescriptors(target), (std::vector<Ref<BindingHandle>>{second}));
  KVMLBindingUtils::unbindPropertyByDescriptor(second);
  EXPECT_EQ(KVMLBindingUtils::getBindingDescriptor(target, "text"_n), declared.get());
  KVMLBindingUtils::bindProperty(target, "text"_n, other, "text"_n);
  KVMLBindingUtils::removeBindingsFor(target);
  source->setText("neither");
  other->setText("neither");
  EXPECT_NE(target->text(), "neither");
}

TEST_F(Bindings, WaitForTheirIds) {
  source->setText("here");
  const auto binding = declare("{source.text}");
  EXPECT_TRUE(bindings->isAwaited("target") && bindings->isAwaited("source"));
  binding->setCarrier(target);
  document->insert("target", target);
  clock.advance(100);
  EXPECT_EQ(KVMLBindingUtils::getBindingDescriptor(target, "text"_n), binding.get());  // saving keeps it

  document->insert("source", source);
  for (const char* id : {"a", "b", "c"}) {
    clock.advance(60);
    document->insert(id, nullptr);
  }
  EXPECT_EQ(target->text(), "");
  clock.advance(100);
  EXPECT_EQ(target->text(), "here");
  EXPECT_FALSE(bindings->isAwaited("source"));
  EXPECT_TRUE(KVMLBindingUtils::isBindingSource(source));
}

TEST_F(Bindings, EndWhileTheyWait) {
  document->insert("target", target);
  declare("{source.text}");
  KVMLBindingUtils::unbindProperty(target, "text"_n);
  target->setText("kept");
  document->insert("source", source);
  clock.advance(1000);
  EXPECT_EQ(target->text(), "kept");
  EXPECT_FALSE(bindings->isAwaited("target"));
}

TEST_F(Bindings, EndWithEitherOfTheirEnds) {
  const size_t before = Object::liveCount();
  for (Ref<TestLabel>* end : {&target, &source}) {
    *end = make<TestLabel>();
    KVMLBindingUtils::bindProperty(target, "text"_n, source, "text"_n);
    *end = make<TestLabel>();
    EXPECT_FALSE(KVMLBindingUtils::isBindingSource(source));
    EXPECT_EQ(KVMLBindingUtils::getBindingDescriptor(target, "text"_n), nullptr);
  }
  EXPECT_EQ(Object::liveCount(), before);
}

TEST_F(Bindings, AreReadFromExpressions) {
  const struct {
    const char* text;
    bool isBinding;
    const char* id;
    const char* property;
  } cases[] = {
      {"{a}", true, "a", ""},
      {"{a.b}", true, "a", "b"},
      {"{ a .b}", true, " a ", "b"},
      {"{a.b.c}", true, "", ""},
      {"{}", true, "", ""},
      {"{a.}", true, "", ""},
      {"{.b}", true, "", "b"},
      {"{a|b}", false},
      {"{a}{b}", false},
      {" {a}", false},
      {"{", false},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.text);
    EXPECT_EQ(BindingDescriptor::isExpression(one.text), one.isBinding);
    if (!one.isBinding) continue;
    const auto binding = make<BindingDescriptor>(BindingHandle::Kind::Property, "p"_n, one.text);
    EXPECT_EQ(binding->sourceObjectId(), one.id);
    EXPECT_EQ(binding->sourceProperty(), Name(one.property));
  }
}

}  // namespace sarvik
