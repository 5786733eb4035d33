#pragma once

#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/views/ViewComponent.h"
#include "tests/support/WholeClient.h"

namespace test {

/// A screen that needs nothing, also no server.
struct PlainScreen : quill::ViewComponent {
    void compose() override {}

    /// It takes the place of the collection.
    static void addTo(WholeClient& client) {
        client.get<quill::StateMap>().add<PlainScreen>(quill::States::MY_CARDS);
    }
};

}  // namespace test
