#pragma once

#include <functional>

#include "core/xml.h"

namespace sarvik {

class PhpDataApi;

Ref<Xml> scheduleQuestion(const QString& name, const QString& path);

// Sends a "PutSchedule" and tells whether the host took it. Hosts need not answer it with anything, and some
// refuse by saying nothing: without a plain result or error, the schedule is read again and compared.
void putSchedule(PhpDataApi& connector, const Ref<Xml>& method, std::function<void(bool isTaken)> done);

}  // namespace sarvik
