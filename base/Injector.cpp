#include "base/Injector.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include "base/Inject.h"

namespace quill {

INJECTABLE(Injector)

namespace {

// A constructor can't be told who builds it, so its fields find the construction here. It is set
// only while a constructor runs, on that thread, and several injectors don't disturb each other.
thread_local void* running = nullptr;

}  // namespace

Injector::Construction::Construction(Injector& injector, const ClassInfo& built)
    : injector_(injector), built_(built), outer_(static_cast<Construction*>(running)) {
    for (const Construction* outer = outer_; outer; outer = outer->outer_) {
        if (&outer->built_ != &built || &outer->injector_ != &injector) continue;
        std::string circle(built.name);
        for (const Construction* step = outer_; step != outer; step = step->outer_) {
            circle = std::string(step->built_.name) + " -> " + circle;
        }
        throw std::logic_error("constructors need each other: " + std::string(built.name) + " -> " +
                               circle);
    }
    running = this;
}

Injector::Construction::~Construction() { leave(); }

void Injector::Construction::leave() {
    if (open_) running = outer_;
    open_ = false;
}

void Injector::Construction::complete(void* object) {
    leave();
    for (InjectedField* field : fields_) field->object_ = injector_.get(field->wanted_());
    if (built_.postConstruct) built_.postConstruct(object);
}

InjectedField::InjectedField(const ClassInfo& (*wanted)()) : wanted_(wanted) {
    if (running) static_cast<Injector::Construction*>(running)->fields_.push_back(this);
}

InjectedField::~InjectedField() {
    // Something that a constructor made and dropped again wants nothing any more.
    if (running) std::erase(static_cast<Injector::Construction*>(running)->fields_, this);
}

Injector::Injector() { mapInstance(*this); }

Injector::~Injector() {
    // Who was built later may need who was built earlier, until its very end.
    while (!owned_.empty()) owned_.pop_back();
}

void* Injector::find(const ClassInfo& key) const {
    const auto found = singletons_.find(&key);
    return found == singletons_.end() ? nullptr : found->second;
}

template <class Remember>
std::shared_ptr<void> Injector::build(const ClassInfo& key, Remember remember) {
    const auto mapping = interfaces_.find(&key);
    const ClassInfo& built = mapping == interfaces_.end() ? key : *mapping->second.built;
    if (!built.make) throw std::logic_error("nothing is mapped to " + std::string(key.name));
    Construction construction(*this, built);
    const std::shared_ptr<void> made = built.make(*this);
    const auto wanted = mapping == interfaces_.end() ? made : mapping->second.convert(made);
    remember(wanted);
    construction.complete(made.get());
    return wanted;
}

void* Injector::get(const ClassInfo& key) {
    if (void* existing = find(key)) return existing;
    if (notSingletons_.contains(&key)) {
        owned_.push_back(instantiate(key));
        return owned_.back().get();
    }
    const auto remember = [&](const std::shared_ptr<void>& object) {
        singletons_[&key] = object.get();
        owned_.push_back(object);
    };
    const std::size_t before = owned_.size();
    try {
        return build(key, remember).get();
    } catch (...) {
        // Whoever asks again gets a new try, not a half-built object.
        // Who was built meanwhile may hold it too, so they go with it.
        while (owned_.size() > before) {
            std::erase_if(singletons_,
                          [&](const auto& entry) { return entry.second == owned_.back().get(); });
            owned_.pop_back();
        }
        throw;
    }
}

std::shared_ptr<void> Injector::instantiate(const ClassInfo& key) {
    return build(key, [](const auto&) {});
}

}  // namespace quill
