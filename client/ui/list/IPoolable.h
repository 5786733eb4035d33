#pragma once

namespace quill {

/// An item that several lists and views may show in turn. Who shows it holds a reference; without
/// any it goes back to its pool, so its dispose() must only let it rest.
class IPoolable {
public:
    virtual ~IPoolable() = default;

    virtual void addReference() = 0;
    virtual void removeReference() = 0;
    virtual int refCount() const = 0;
};

}  // namespace quill
