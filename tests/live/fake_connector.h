#pragma once

#include <deque>

#include "live/contracts/api.h"

namespace sarvik {

// Keeps what it was asked, until a test answers.
class FakeConnector : public ISarvikAPI {
 public:
  explicit FakeConnector(const QString& host) : ISarvikAPI(host) {
    SarvikAPI::registerAPIInstance(host, this);
  }

  double requestTimeout() const override { return patience; }
  void getDataDefinitionXML(ElementReply reply, SarvikDataDefinition&) override {
    definitions.push_back(std::move(reply));
  }
  void getValue(ValueReply reply, SarvikDataDefinition&, SarvikValue*) override {
    values.push_back(std::move(reply));
  }
  void getTrend(ListReply reply, SarvikDataDefinition&, SarvikValueSeries*) override {
    trends.push_back(std::move(reply));
  }
  void invoke(TextReply, SarvikDataDefinition&, const QString& action, const Value& parameter,
              const QString& duration) override {
    invoked += action + u'(' + parameter.toText() + u',' + duration + u')';
  }
  void putUser(SarvikUser& user) override { saved = &user; }

  void answer(const QString& value, const QString& status = "ok", const QString& error = {}) {
    take(values)(value, status, error);
  }
  template <class Reply>
  static Reply take(std::deque<Reply>& replies) {
    Reply reply = std::move(replies.front());
    replies.pop_front();
    return reply;
  }

  double patience = 0;
  std::deque<ElementReply> definitions;
  std::deque<ValueReply> values;
  std::deque<ListReply> trends;
  QStringList invoked;
  SarvikUser* saved = nullptr;
};

}  // namespace sarvik
