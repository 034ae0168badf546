#pragma once

// Build settings: with what data files are enciphered, in Base64. These are the sample content's; a deployment defines
// its own.
#ifndef DATA_AES_KEY
#define DATA_AES_KEY "pr563UKu1pQyLUpWO4BDB6HnMBD3h/9Dr/s6Ab90HIs="
#endif
#ifndef DATA_AES_IV
#define DATA_AES_IV "wyUx+C+sSxk0Mj3+luqOjw=="
#endif
