#pragma once

#include "platform/http.h"

namespace sarvik {

// What a user tells the maker, with the dashboard that he was looking at and the facts of his device.
struct FeedbackReport {
  QString name, email, subject, type, comments;
  QString markup;       // passwords in it are left out of post and archive
  QByteArray snapshot;  // JPEG

  HttpRequest toPost() const;    // to SarvikSettings::feedbackServer
  QByteArray toArchive() const;  // a zip file; failing is an Error
};

}  // namespace sarvik
