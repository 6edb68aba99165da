#pragma once

#include <atomic>
#include <cstddef>
#include <type_traits>
#include <utility>

namespace engine {

// The base of all reference-counted objects. Created by make<T>(), owned by Ref, watched by Weak.
// Refs are for the main thread. A Weak may be copied on any thread, but is read on the main one.
class Object
{
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object()
    {
        if (Watch* watch = _watch.load()) {
            watch->alive = false;
            watch->release();
        }
    }

private:
    template <class>
    friend class Ref;
    template <class>
    friend class Weak;

    struct Watch
    {
        std::atomic<int> holders{1};
        std::atomic<bool> alive{true};

        void release()
        {
            if (--holders == 0) delete this;
        }
    };

    void retain() const { ++_owners; }

    void release() const
    {
        if (--_owners > 0) return;
        _owners = kDying;  // a Ref made while the destructor runs must not delete again
        if (Watch* watch = _watch.load()) watch->alive = false;
        delete this;
    }

    Watch* watch() const
    {
        Watch* watch = _watch.load();
        if (watch == nullptr) {
            auto* fresh = new Watch;
            if (_watch.compare_exchange_strong(watch, fresh)) {
                watch = fresh;
            } else {
                delete fresh;
            }
        }
        ++watch->holders;
        return watch;
    }

    static constexpr int kDying = 1 << 30;

    mutable int _owners = 1;  // make()'s count, handed to the first Ref
    mutable std::atomic<Watch*> _watch{nullptr};
};

// Owns an object together with all other Refs to it.
template <class T>
class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    explicit Ref(T* object) : _object(object)
    {
        if (_object) _object->retain();
    }
    Ref(const Ref& other) : Ref(other._object) {}
    Ref(Ref&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.get()))
    {
    }
    ~Ref()
    {
        if (_object) _object->release();
    }

    Ref& operator=(Ref other) noexcept
    {
        std::swap(_object, other._object);
        return *this;
    }

    T* get() const { return _object; }
    T* operator->() const { return _object; }
    T& operator*() const { return *_object; }
    explicit operator bool() const { return _object != nullptr; }
    // True when no other Ref owns the object.
    bool isOnlyOwner() const { return _object && _object->_owners == 1; }
    friend bool operator==(const Ref& a, const Ref& b) { return a._object == b._object; }
    friend bool operator==(const Ref& a, const T* b) { return a._object == b; }

private:
    template <class U, class... Args>
    friend Ref<U> make(Args&&... args);

    T* _object = nullptr;
};

// The one way to create a shared object.
template <class T, class... Args>
Ref<T> make(Args&&... args)
{
    Ref<T> made;
    made._object = new T(std::forward<Args>(args)...);
    return made;
}

// Watches an object without keeping it: null once the object is destroyed.
template <class T>
class Weak
{
public:
    Weak() = default;
    Weak(std::nullptr_t) {}
    Weak(T* object) : _object(object), _watch(object ? object->watch() : nullptr) {}
    Weak(const Ref<T>& object) : Weak(object.get()) {}
    Weak(const Weak& other) : _object(other._object), _watch(other._watch)
    {
        if (_watch) ++_watch->holders;
    }
    Weak(Weak&& other) noexcept
        : _object(std::exchange(other._object, nullptr)),
          _watch(std::exchange(other._watch, nullptr))
    {
    }
    ~Weak()
    {
        if (_watch) _watch->release();
    }

    Weak& operator=(Weak other) noexcept
    {
        std::swap(_object, other._object);
        std::swap(_watch, other._watch);
        return *this;
    }

    T* get() const { return _watch && _watch->alive ? _object : nullptr; }
    T* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }
    Ref<T> lock() const { return Ref<T>(get()); }

private:
    T* _object = nullptr;
    Object::Watch* _watch = nullptr;
};

}  // namespace engine
