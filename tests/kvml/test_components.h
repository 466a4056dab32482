#pragma once

#include "core/event.h"
#include "kvml/creation_policy.h"
#include "toolkit/container.h"

// Classes of the namespace "urn:test", prefix "test", for documents in tests.
namespace sarvik {

class TestLabel : public Component {
  KV_OBJECT(TestLabel)
  KV_MEMBER(QString, text, setText, "")
  KV_MEMBER(double, size, setSize, 0)
  KV_MEMBER(Value, data, setData)
};

// Not visual; it holds a part that answers for itself with its owner.
class TestSeries : public Object {
  KV_OBJECT(TestSeries)
  KV_MEMBER(QString, field, setField, "")
  KV_MEMBER(Ref<Object>, stroke, setStroke)
};

class TestCanvas : public Container {
  KV_OBJECT(TestCanvas)
  KV_MEMBER(Ref<Object>, series, setSeries)
  KV_MEMBER(Ref<TestLabel>, title, setTitle)
};

class TestStack : public Container, public IKVMLCreationPolicy {
  KV_OBJECT(TestStack)

 public:
  QString kvCreationPolicy() const override { return policy_; }
  void setKvCreationPolicy(const QString& policy) override { policy_ = policy; }
  Pending& childDescriptorsMap() override { return pending_; }
  void createAllChildren() override;

 private:
  QString policy_ = QStringLiteral("auto");
  Pending pending_;
};

void registerTestNamespace();

}  // namespace sarvik
