#pragma once

#include "platform/data/Bytes.h"
#include "platform/data/Result.h"

namespace platform {

/// AES with a key of 32 bytes. The first 16 bytes of an enciphered text are its initialisation
/// vector, drawn from the system's cryptographic source.

/// CBC with PKCS#5 padding.
Result<Bytes> encipherCbc(BytesView key, BytesView plain);
Result<Bytes> decipherCbc(BytesView key, BytesView enciphered);

/// CTR with a 128-bit big-endian counter; the text is padded by PKCS#5 all the same.
Result<Bytes> encipherCtr(BytesView key, BytesView plain);
Result<Bytes> decipherCtr(BytesView key, BytesView enciphered);

}  // namespace platform
