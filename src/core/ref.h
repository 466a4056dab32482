#pragma once

#include <concepts>
#include <cstdint>
#include <utility>

namespace sarvik {

class Object;

namespace detail {
void retain(const Object* object);
void release(const Object* object);

// Outlives its object for as long as somebody holds a weak reference to it.
struct WeakBlock {
  Object* object;
  uint32_t references;
};
WeakBlock* weakBlock(Object* object);
void destroy(WeakBlock* block);
}  // namespace detail

// A strong reference: from an owner to its parts. Made by make<T>() or from a living object.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object_(object) { retain(); }
  Ref(const Ref& other) : Ref(other.object_) {}
  Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  template <class U>
  requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : Ref(other.get()) {}
  template <class U>
  requires std::convertible_to<U*, T*> Ref(Ref<U>&& other) : object_(other.leak()) {}
  ~Ref() { release(object_); }

  Ref& operator=(Ref other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }

  T* get() const { return object_; }
  T* operator->() const { return object_; }
  T& operator*() const { return *object_; }
  operator T*() const { return object_; }

  // Takes over the count that a new object is born with; leak() gives a count away.
  static Ref adopt(T* object) {
    Ref ref;
    ref.object_ = object;
    return ref;
  }
  T* leak() { return std::exchange(object_, nullptr); }

 private:
  void retain() {
    if (object_) detail::retain(object_);
  }
  static void release(T* object) {
    if (object) detail::release(object);
  }

  T* object_ = nullptr;
};

// The only way to make an object.
template <class T, class... Arguments>
Ref<T> make(Arguments&&... arguments) {
  return Ref<T>::adopt(new T(std::forward<Arguments>(arguments)...));
}

// A reference that keeps nothing alive: parents, owners, receivers, registries. Reads as null once its object
// is gone; `expired` tells such a one from one that was never set.
template <class T>
class WeakRef {
 public:
  WeakRef() = default;
  WeakRef(std::nullptr_t) {}
  WeakRef(T* object) : object_(object), block_(object ? detail::weakBlock(object) : nullptr) {
    if (block_) ++block_->references;
  }
  template <class U>
  requires std::convertible_to<U*, T*> WeakRef(const Ref<U>& object)
      : WeakRef(static_cast<T*>(object.get())) {}
  WeakRef(const WeakRef& other) : object_(other.object_), block_(other.block_) {
    if (block_) ++block_->references;
  }
  WeakRef(WeakRef&& other) noexcept
      : object_(std::exchange(other.object_, nullptr)), block_(std::exchange(other.block_, nullptr)) {}
  ~WeakRef() {
    if (block_ && --block_->references == 0) detail::destroy(block_);
  }

  WeakRef& operator=(WeakRef other) noexcept {
    std::swap(object_, other.object_);
    std::swap(block_, other.block_);
    return *this;
  }

  T* get() const { return block_ && block_->object ? object_ : nullptr; }
  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  operator T*() const { return get(); }
  bool expired() const { return block_ && !block_->object; }

 private:
  T* object_ = nullptr;
  detail::WeakBlock* block_ = nullptr;
};

}  // namespace sarvik
