/*
 * Reports acceptance to the server through acceptEula(), and leads a refusal to the root page of
 * the host.
 */
#include "environment/agreement/nuvrett_eula_dialog.h"

#include "environment/host_address.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/users/user_manager.h"
#include "live/contracts/api.h"
#include "live/contracts/iaccepts_eula.h"
#include "platform/page_bridge.h"

namespace sarvik {

// Doesn't call the base method, so no user record is sent. With a connector that lacks
// IAcceptsEula, nothing happens.
void NuvrettEULADialog::accepted() {
  const Ref<ISarvikAPI> connector = SarvikAPI::getInstance(UserManager::instance().host());
  if (auto* server = dynamic_cast<IAcceptsEula*>(connector.get())) server->acceptEula();
}

void NuvrettEULADialog::refused() {
  PageBridge::instance().leaveTo(hostAddress(NavigationManagerAdapter::instance().host(), "/"));
}

}  // namespace sarvik
