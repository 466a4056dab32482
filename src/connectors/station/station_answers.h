#pragma once

#include "connectors/respond.h"
#include "connectors/station/station_calls.h"
#include "live/contracts/iapi.h"

namespace sarvik {

// What an answer tells, but for errors.
inline std::vector<Ref<Xml>> partsOf(const XmlView& answer) {
  std::vector<Ref<Xml>> parts;
  for (const XmlView& part : answer.children())
    if (part.name() != QLatin1String("error"))
      if (Ref<Xml> element = part.toXml()) parts.push_back(std::move(element));
  return parts;
}

inline Ref<Xml> firstPartOf(const XmlView& answer) {
  const std::vector<Ref<Xml>> parts = partsOf(answer);
  return parts.empty() ? nullptr : parts.front();
}

// Replies with what is read of each part. Parts of which nothing is read are left out.
template <class Read>
StationCalls::Reply listOf(ISarvikAPI::ListReply reply, Read read) {
  return [reply = std::move(reply), read = std::move(read)](const XmlView& answer) {
    if (!answer) return respond(reply, nullptr);
    std::vector<Value> items;
    for (const Ref<Xml>& part : partsOf(answer))
      if (Value item = read(*part); !item.isNone()) items.push_back(std::move(item));
    respond(reply, make<ObservableList>(std::move(items)));
  };
}

}  // namespace sarvik
