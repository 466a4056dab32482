#pragma once

#include "platform/http.h"

// Hosts have many ways to say that they don't know a user, or no longer.
namespace sarvik {

bool hasRefusingStatus(const HttpResponse& response);
bool isPageForPeople(const HttpResponse& response);

// Of a request that needs a session: it was refused, or has ended at a login page.
bool isTurnedAway(const HttpRequest& request, const HttpResponse& response);
bool hasErrorRoot(const HttpResponse& response);

// Of a login that has not succeeded: the host has said no, and is not just out of order.
bool refusesLogin(const HttpResponse& response);

}  // namespace sarvik
