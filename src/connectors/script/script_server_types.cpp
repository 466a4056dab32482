#include "connectors/script/cobbrel_api.h"
#include "connectors/script/jsp_api.h"
#include "connectors/server_types.h"

namespace sarvik {

[[maybe_unused]] static const bool scriptServerTypes[] = {
    enterServerType<PhpSarvikApi>("php"),         enterServerType<PhpDataApi>("phpData"),
    enterServerType<JspSarvikApi>("jsp"),         enterServerType<MangoSarvikApi>("mango"),
    enterServerType<CobbrelSarvikApi>("cobbrel"), enterServerType<CobbrelSarvikApi>("fennik")};

}  // namespace sarvik
