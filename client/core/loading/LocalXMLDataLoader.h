#pragma once

#include "base/Inject.h"

namespace quill {

class Debug;
class Injector;
struct PackagedFiles;

/// Hands the packaged tables to those who answer from them.
class LocalXMLDataLoader {
public:
    void load();

private:
    Inject<Injector> injector_;
    Inject<PackagedFiles> packaged_;
    Inject<Debug> debug_;
};

}  // namespace quill
