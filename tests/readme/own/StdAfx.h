#error "A header of the library has taken a header of the host for its own."
