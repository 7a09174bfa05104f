// Empty: it stands for the header that is compiled beforehand.
