#pragma once

#include <memory>
#include <type_traits>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "base/ClassInfo.h"

namespace quill {

class InjectedField;

/// Builds the objects of one client, gives them their collaborators and owns all that exist once.
/// Everything that a running client holds hangs from its injector.
///
/// An object is remembered as soon as it is made; then its fields are filled, in the order of their
/// declaration, which builds what they name; then its postConstruct() runs. So two classes may name
/// each other: one of them receives the other with its fields still being filled, and must not call
/// it before its own postConstruct().
class Injector {
public:
    Injector();
    ~Injector();
    Injector(const Injector&) = delete;
    Injector& operator=(const Injector&) = delete;

    /// The one object of the class, built when it is first asked for.
    template <class Class>
    Class& get() {
        return *static_cast<Class*>(get(classInfo<Class>()));
    }
    void* get(const ClassInfo& key);
    /// The one object of the class if it exists already, else null.
    template <class Class>
    Class* find() const {
        return static_cast<Class*>(find(classInfo<Class>()));
    }

    /// A new object with its collaborators, owned by the caller. Arguments go to the constructor.
    template <class Class, class... Arguments>
    std::shared_ptr<Class> instantiate(Arguments&&... arguments) {
        if constexpr (sizeof...(Arguments) == 0) {
            return std::static_pointer_cast<Class>(instantiate(classInfo<Class>()));
        } else {
            Construction construction(*this, classInfo<Class>());
            auto object = std::make_shared<Class>(std::forward<Arguments>(arguments)...);
            construction.complete(object.get());
            return object;
        }
    }
    std::shared_ptr<void> instantiate(const ClassInfo& key);
    /// The same for a class of which only its `Root` is known.
    template <class Root>
    std::shared_ptr<Root> instantiateAs(const ClassInfo& key) {
        const auto object = instantiate(key);
        return {object, static_cast<Root*>(key.root(object.get()))};
    }

    /// Names an object that was made elsewhere as the one of its class; its owner keeps it.
    template <class Class>
    void mapInstance(Class& instance) {
        singletons_[&classInfo<Class>()] = &instance;
    }
    /// The same for an object that the injector shall keep.
    template <class Class>
    void mapInstance(std::shared_ptr<Class> instance) {
        mapInstance<Class>(*instance);
        owned_.push_back(std::move(instance));
    }
    /// Completes the interface; nobody calls it at present.
    template <class Class>
    void unmapInstance() {
        singletons_.erase(&classInfo<Class>());
    }

    /// Builds `Class` wherever `Interface` is wanted.
    template <class Interface, class Class>
    void mapInterface() {
        static_assert(std::is_base_of_v<Interface, Class>);
        interfaces_[&classInfo<Interface>()] = {
            &classInfo<Class>(), [](std::shared_ptr<void> object) -> std::shared_ptr<void> {
                return std::shared_ptr<Interface>(std::static_pointer_cast<Class>(object));
            }};
    }
    template <class Interface, class Class>
    void mapInterfaceAsBackup() {
        if (!interfaces_.contains(&classInfo<Interface>())) mapInterface<Interface, Class>();
    }
    /// Every request for the class gets an object of its own, which lives as long as the injector.
    template <class Class>
    void mapNotSingleton() {
        notSingletons_.insert(&classInfo<Class>());
    }

private:
    friend class InjectedField;

    struct Mapping {
        const ClassInfo* built;
        std::shared_ptr<void> (*convert)(std::shared_ptr<void>);
    };

    /// An object that is being built: it gathers the fields that are made meanwhile.
    class Construction {
    public:
        Construction(Injector& injector, const ClassInfo& built);
        ~Construction();
        /// Fills the fields and runs postConstruct().
        void complete(void* object);

    private:
        friend class InjectedField;
        friend class Injector;

        void leave();

        Injector& injector_;
        const ClassInfo& built_;
        Construction* outer_;
        bool open_ = true;
        std::vector<InjectedField*> fields_;
    };

    void* find(const ClassInfo& key) const;
    template <class Remember>
    std::shared_ptr<void> build(const ClassInfo& key, Remember remember);

    std::unordered_map<const ClassInfo*, void*> singletons_;
    std::unordered_map<const ClassInfo*, Mapping> interfaces_;
    std::unordered_set<const ClassInfo*> notSingletons_;
    std::vector<std::shared_ptr<void>> owned_;  // in the order of building
};

}  // namespace quill
