#include "logged_notices.h"

namespace sarvik {

// Where a room is tested alone, nobody sits at the screen.
static LoggedNotices notices;

}  // namespace sarvik
