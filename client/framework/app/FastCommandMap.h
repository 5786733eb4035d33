#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "base/Injector.h"
#include "client/framework/app/FastCommand.h"

namespace quill {

/// Runs commands on bus events, and knows the objects that must exist from the start.
class FastCommandMap : public BusListener {
public:
    /// Names a class whose one object is to be built at the start; once is enough.
    template <class Class>
    void selfStart() {
        selfStart(classInfo<Class>());
    }
    void selfStart(const ClassInfo& c);
    const std::vector<const ClassInfo*>& selfStarts() const { return selfStart_; }
    /// Builds them, in the order in which they were named.
    void createListenerSingletons();

    /// Runs a new command of the class at every event. Commands of one event run in the order in
    /// which they were mapped, all of them where the first one subscribed.
    template <class Command, class Data>
    void mapEvent(const Event<Data>& event) {
        auto& commands = commands_[std::string(event.name)];
        commands.push_back([this](void* data) {
            injector_->instantiate<Command>()->execute(*static_cast<Data*>(data));
        });
        if (commands.size() > 1) return;
        fastBus_->listen(event, life_,
                         [this, name = std::string(event.name)](Data& data) { run(name, &data); });
    }

private:
    void run(const std::string& event, void* data);

    Inject<Injector> injector_;
    std::vector<const ClassInfo*> selfStart_;
    std::map<std::string, std::vector<std::function<void(void*)>>> commands_;
};

}  // namespace quill
