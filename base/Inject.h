#pragma once

#include <type_traits>

#include "base/ClassInfo.h"

namespace quill {

/// The part of a collaborator's field that doesn't depend on its class. A field made while the
/// injector builds an object is filled as soon as that object stands.
class InjectedField {
public:
    InjectedField(const InjectedField&) = delete;
    InjectedField& operator=(const InjectedField&) = delete;

protected:
    explicit InjectedField(const ClassInfo& (*wanted)());
    ~InjectedField();

    void* object_ = nullptr;

private:
    friend class Injector;

    const ClassInfo& (*wanted_)();
};

/// A collaborator, named as a member: `Inject<MatchModel> match_;`. A forward declaration of its
/// class is enough. It is there from postConstruct() on; in a constructor it is still empty.
template <class Class>
class Inject : InjectedField {
public:
    Inject() : InjectedField(&classInfo<Class>) {}

    Class* operator->() const { return get(); }
    Class& operator*() const { return *get(); }
    Class* get() const { return static_cast<Class*>(object_); }
    explicit operator bool() const { return object_ != nullptr; }
};

}  // namespace quill
