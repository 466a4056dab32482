#pragma once

#include <QStringList>

#include "core/name.h"

namespace sarvik {

// A class feature for the reference of the elements: the texts that a member or a style knows. It may be
// given any other too.
struct KnownWords {
  Name member;
  std::function<QStringList()> list;
};

template <class... Word>
KnownWords knownWords(Name member, Word... words) {
  return {member, [list = QStringList{QAnyStringView(words).toString()...}] { return list; }};
}

}  // namespace sarvik
