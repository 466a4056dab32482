#pragma once

#include <optional>

#include "core/clock.h"
#include "core/record.h"
#include "media/hosting/kv_media_app_property.h"
#include "media/hosting/widget_declaration.h"

namespace sarvik {

class KvMedia;

// The media component's side of the widget contract: it reads the widget's declaration, has a record for each
// property, and keeps records and widget in step in both directions.
class WidgetHost : public Object {
 public:
  explicit WidgetHost(KvMedia& media) : media_(media) {}  // which owns it, and lives through its calls
  ~WidgetHost() override { kill(widget_); }

  // --- the widget (widget_host.cpp) ---
  Object* widget() const { return widget_; }
  void host(const Ref<Object>& widget);
  void dropWidget();  // with its declaration; the records stay
  void commit();      // attaches the records when there is something new
  const WidgetDeclaration* declaration() const {
    return declaration_ && !isWaiting_ ? &*declaration_ : nullptr;
  }
  PropertyDescriptor* descriptorOf(const QString& name) const;
  Value read(const QString& name) const;  // in the dashboard's form; an Error when it is not declared

  // --- the records (widget_host_records.cpp) ---
  const PropertyRecords& records();  // made at first use
  KvMediaAppProperty* recordOf(const QString& name);
  PropertyRecords recordsToStore();
  void assignRecords(const PropertyRecords& records);
  void dropAttachedRecords();  // those of a document that no widget has had yet stay
  void dropAllRecords();
  // The next declaration finds the present records again. `Exchange` lets values move.
  enum class Reload : uint8_t { Exchange, Quiet };
  void keepRecords(Reload reload);

  // --- services (widget_services.cpp) ---
  const Ref<Record>& services();
  bool haveFeedback() const { return feedbackRecord_ && feedbackRecord_->feedback(); }
  void feedbackAfterFieldsSelecting();

 private:
  static void kill(Object* widget);
  void readDeclaration();
  void forgetDeclaration();
  void redeclared();
  bool isReady() const;
  void startWaiting(bool isVisible);
  void endWaiting();
  void declarationArrived();
  void write(const QString& name, const Value& value);
  void writeIndexed(const QString& name, const Value& value);
  void fireTrigger(const QString& name);
  void resetTrigger(const QString& name);
  void valueReported(Event& event);
  void passOn(Event& event);
  void tellInspector() const;

  using Exchange = std::function<void(KvMediaAppProperty& record)>;
  void attachAll(PropertyRecords candidates, const Exchange& exchange);
  void attach(KvMediaAppProperty& record, const Ref<PropertyDescriptor>& descriptor);
  void attachAssigned();
  void attachKept();
  void sendOrTake(KvMediaAppProperty& record);
  void take(KvMediaAppProperty& record, const Value& value);
  void valueCommitted(Event& event);
  void tellOfReadings();
  void detach(KvMediaAppProperty& record);

  KvMedia& media_;
  Ref<Object> widget_;
  std::optional<WidgetDeclaration> declaration_;
  Ref<Record> services_;
  PendingCall waitEnd_;
  QString beingWritten_;  // whose report is an echo

  PropertyRecords records_;
  PropertyRecords aside_;  // which the widget does not declare now, but may later
  std::optional<Reload> reload_;
  WeakRef<KvMediaAppProperty> feedbackRecord_;
  const KvMediaAppProperty* beingTaken_ = nullptr;  // whose new value is the widget's own
  bool isWaiting_ = false;
  bool isDeclarationNew_ = false;
  bool mustAttach_ = false;
};

}  // namespace sarvik
