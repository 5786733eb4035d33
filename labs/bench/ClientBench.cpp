// Prints what the core of the client costs.

#include <benchmark/benchmark.h>

#include "base/FastEventBus.h"
#include "base/Injector.h"
#include "tests/support/WholeClient.h"

namespace quill {
namespace {

// The number makes each collaborator a type of its own, so the injector has ten different types to
// provide.
template <int>
struct Collaborator {};

struct Busy {
    Inject<Collaborator<0>> a;
    Inject<Collaborator<1>> b;
    Inject<Collaborator<2>> c;
    Inject<Collaborator<3>> d;
    Inject<Collaborator<4>> e;
    Inject<Collaborator<5>> f;
    Inject<Collaborator<6>> g;
    Inject<Collaborator<7>> h;
    Inject<Collaborator<8>> i;
    Inject<Collaborator<9>> j;
};

// Does a single addition for each event, so nearly all the time measured is that of the bus.
struct Listener {
    void hear(int& number) { number += 1; }
    platform::Lifetime life;
};

}  // namespace

INJECTABLE(Collaborator<0>)
INJECTABLE(Collaborator<1>)
INJECTABLE(Collaborator<2>)
INJECTABLE(Collaborator<3>)
INJECTABLE(Collaborator<4>)
INJECTABLE(Collaborator<5>)
INJECTABLE(Collaborator<6>)
INJECTABLE(Collaborator<7>)
INJECTABLE(Collaborator<8>)
INJECTABLE(Collaborator<9>)
INJECTABLE(Busy)

namespace {

void eventForTenListeners(benchmark::State& state) {
    constexpr Event<int> COUNTED{"Bench.COUNTED"};
    FastEventBus bus;
    // Declared after the bus and so destroyed before it: the lifetimes end while the bus still
    // exists.
    Listener listeners[10];
    for (auto& listener : listeners) bus.listen(COUNTED, listener.life, &listener, &Listener::hear);
    int number = 0;
    // Each send adds ten to the number, one for every listener. Using the number afterwards keeps
    // the additions from being optimized away.
    for (auto _ : state) bus.send(COUNTED, number);
    benchmark::DoNotOptimize(number);
}
BENCHMARK(eventForTenListeners);

void classWithTenCollaborators(benchmark::State& state) {
    Injector injector;
    for (auto _ : state) benchmark::DoNotOptimize(injector.instantiate<Busy>());
}
BENCHMARK(classWithTenCollaborators);

void wholeClientWithoutScreen(benchmark::State& state) {
    platform::MemoryNetwork network;
    for (auto _ : state) {
        // A new client is built each round and destroyed at its end, so both are timed, along with
        // the steps of a sixtieth of a second until it has a state. The network is shared by all
        // rounds.
        test::WholeClient client(network);
        while (client.state().empty()) client.advance(1.0 / 60);
    }
}
BENCHMARK(wholeClientWithoutScreen)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quill

BENCHMARK_MAIN();
