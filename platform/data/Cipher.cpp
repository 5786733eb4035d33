#include "platform/data/Cipher.h"

#include <openssl/evp.h>

#include <memory>

#include "platform/data/Random.h"

namespace platform {

namespace {

constexpr std::size_t KEY_SIZE = 32;
constexpr std::size_t BLOCK = 16;

enum class Way { DECIPHER = 0, ENCIPHER = 1 };

const unsigned char* raw(BytesView bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

// Neither adds nor takes off the padding, so that both modes treat it alike.
Result<Bytes> run(const EVP_CIPHER* mode, Way way, BytesView key, BytesView vector,
                  BytesView input) {
    if (key.size() != KEY_SIZE) return Error{"a cipher key that isn't 32 bytes long"};
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(),
                                                                             EVP_CIPHER_CTX_free);
    Bytes output(input.size() + BLOCK, '\0');
    auto* place = reinterpret_cast<unsigned char*>(output.data());
    int written = 0;
    int last = 0;
    const bool done = EVP_CipherInit_ex(context.get(), mode, nullptr, raw(key), raw(vector),
                                        static_cast<int>(way)) &&
                      EVP_CIPHER_CTX_set_padding(context.get(), 0) &&
                      EVP_CipherUpdate(context.get(), place, &written, raw(input),
                                       static_cast<int>(input.size())) &&
                      EVP_CipherFinal_ex(context.get(), place + written, &last);
    if (!done) return Error{"the cipher refuses the text"};
    output.resize(written + last);
    return output;
}

Result<Bytes> encipher(const EVP_CIPHER* mode, BytesView key, BytesView plain) {
    const std::size_t padding = BLOCK - plain.size() % BLOCK;
    const Bytes padded = Bytes(plain).append(padding, static_cast<char>(padding));
    const Bytes vector = secretBytes(BLOCK);
    Result<Bytes> enciphered = run(mode, Way::ENCIPHER, key, vector, padded);
    if (enciphered) enciphered->insert(0, vector);
    return enciphered;
}

Result<Bytes> decipher(const EVP_CIPHER* mode, BytesView key, BytesView enciphered) {
    if (enciphered.size() < 2 * BLOCK || enciphered.size() % BLOCK != 0) {
        return Error{"an enciphered text that isn't made of whole blocks"};
    }
    Result<Bytes> plain =
        run(mode, Way::DECIPHER, key, enciphered.substr(0, BLOCK), enciphered.substr(BLOCK));
    if (!plain) return plain;
    const std::size_t padding = static_cast<unsigned char>(plain->back());
    if (padding == 0 || padding > BLOCK || !plain->ends_with(Bytes(padding, plain->back()))) {
        return Error{"an enciphered text that is damaged or has another key"};
    }
    plain->resize(plain->size() - padding);
    return plain;
}

}  // namespace

Result<Bytes> encipherCbc(BytesView key, BytesView plain) {
    return encipher(EVP_aes_256_cbc(), key, plain);
}

Result<Bytes> decipherCbc(BytesView key, BytesView enciphered) {
    return decipher(EVP_aes_256_cbc(), key, enciphered);
}

Result<Bytes> encipherCtr(BytesView key, BytesView plain) {
    return encipher(EVP_aes_256_ctr(), key, plain);
}

Result<Bytes> decipherCtr(BytesView key, BytesView enciphered) {
    return decipher(EVP_aes_256_ctr(), key, enciphered);
}

}  // namespace platform
