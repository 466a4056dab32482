/*
 * Builds the record of functions that a widget finds in its "__kvServices" and handles the
 * feedback of the record written last. Some entries call methods of the media component by name,
 * others go to the connector, and one makes an image. The record is built at the first request and
 * then handed out again unchanged.
 */
#include "environment/users/user_manager.h"
#include "live/contracts/api.h"
#include "media/catalogue/widget_contract.h"
#include "media/component/kv_media.h"
#include "media/hosting/widget_host.h"
#include "runtime/objects/call_arguments.h"

namespace sarvik {

namespace {

// Each function holds its own reference to the connector, so a widget may keep and call one for as
// long as it likes.
void addConnectorServices(Record& services, const Ref<ISarvikAPI>& connector) {
  using Keys = IntrospectionServices;
  services.set(Keys::IS_GET_RESOURCE_URL, make<Function>([connector](const Arguments& arguments) -> Value {
                 return connector->getResourceUrl(textArgumentAt(arguments, 0),
                                                  argumentAt(arguments, 1).as<Record>());
               }));
  services.set(Keys::IS_GET_RESOURCE_ORD, make<Function>([connector](const Arguments& arguments) -> Value {
                 return connector->getResourceOrd(textArgumentAt(arguments, 0), textArgumentAt(arguments, 1));
               }));
  services.set(Keys::IS_GET_NODE_DOCUMENT_FROM_ORD, make<Function>([connector](const Arguments& arguments) {
                 // The widget passes its callback first, then the arguments for the connector. The
                 // document arrives through the callback as text, ord and label; the call itself
                 // returns an empty value. Without a callback the reply is dropped.
                 const Ref<Function> callback = argumentAt(arguments, 0).as<Function>();
                 const auto reply = [callback](const FileContent& content, const QString& ord,
                                               const QString& label) {
                   if (callback) callback->invoke({content.text, ord, label});
                 };
                 connector->getNodeDocumentFromOrd(reply, textArgumentAt(arguments, 1),
                                                   argumentAt(arguments, 2).toBoolean());
                 return Value();
               }));
}

}  // namespace

const Ref<Record>& WidgetHost::services() {
  using Keys = IntrospectionServices;
  if (services_) return services_;
  services_ = make<Record>();
  constexpr std::pair<const char*, const char*> methods[] = {
      {Keys::IS_CREATE_ITEM_RENDERER, "createItemRendererInstance"},
      {Keys::IS_RELEASE_ITEM_RENDERER, "releaseItemRendererInstance"},
      {Keys::IS_SET_ITEM_RENDERER_DATA, "setItemRendererData"},
      {Keys::IS_REFRESH_ITEM_RENDERERS, "refreshItemRenderers"},
      {Keys::IS_GET_RENDERER_FOR_DATA, "getRendererForData"},
      {Keys::IS_FEEDBACK_AFTER_FIELDS_SELECTING, "feedbackAfterFieldsSelecting"},
      {Keys::IS_HAVE_FEEDBACK, "haveFeedback"},
      {Keys::GET_ALL_DYNAMIC_PROPERTIES, "getAlldynamicProperties"}};
  // The media component is bound by method name, so renaming one of these methods there breaks the
  // service without an error here.
  for (const auto& [key, method] : methods) services_->set(key, make<BoundMethod>(&media_, Name(method)));
  services_->set(Keys::IS_CREATE_CACHED_WMOD_LOADER,
                 make<Function>([](const Arguments&) -> Value { return make<Image>(); }));
  // The connector is chosen for the user manager's host at this moment; a later change of host
  // does not reach the cached record.
  addConnectorServices(*services_, SarvikAPI::getInstance(UserManager::instance().host()));
  return services_;
}

void WidgetHost::feedbackAfterFieldsSelecting() {
  if (!haveFeedback()) return;
  const Ref<Function> feedback = feedbackRecord_->feedback();
  // The feedback is cleared before it is invoked, so it runs once, and a call that comes back here
  // from within it finds none.
  feedbackRecord_->setFeedback(nullptr);
  feedback->invoke();
}

}  // namespace sarvik
